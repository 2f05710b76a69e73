import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { activity, timeLeft } from '../../ui/entries/activity';
import { holds } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { ActivityKingTreasuryData } from './ActivityKingTreasuryData';
import { TREASURY } from './rules';

/** Key of the entrance, which is highlighted until the player has tapped it once. */
const [PLACE, ENTRANCE] = [-1, 'entrance'];

function waits(): boolean {
  const data = ActivityKingTreasuryData.getActivityData();
  const { cost, count = 0 } = data?.getConfig() ?? {};
  if (!data || !cost || !timeLeft(data) || data.curValue >= count) return false;
  return !GameModules.SystemTipsModel.isClickSystem(PLACE, ENTRANCE) || holds(cost.id, cost.count);
}

export const KingTreasuryIconRule = activity({
  type: TREASURY,
  window: 'KingTreasuryPanel',
  // After the end the window can stay open, but no more doors open.
  shown: timeLeft,
  red: waits,
  tap() {
    openWindow('KingTreasuryPanel');
    GameModules.SystemTipsModel.setClickSystem(PLACE, ENTRANCE, true);
  },
});

export const treasury = feature({
  red: {
    KingTreasury: waits,
  },
  jumps: { 901601: () => openWindow('KingTreasuryPanel') },
});
