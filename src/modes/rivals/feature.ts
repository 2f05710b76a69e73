/*
 * Connects the rivals' event to the rest of the game: entry icon, jumps, red points, fights and
 * guides. The icon and the jump both lead to the entrance window, but through different checks:
 * the icon asks the event's model, the jump the general rule for entries. Panels are looked up by
 * name at the moment of use.
 */
import type { FightKind } from '../../battle/fight/fightKinds';
import { DateUtils } from '../../core/dates/DateUtils';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { entry } from '../../ui/entries/entry';
import { classOf, openBehindClouds, opens, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { RivalKind } from './constants';

const now = (): number => GameModules.GameServer.serverTimeMilli;

const CROSS_RIVAL = 'CrossRivalEntrancePanel';

const BUSY = 30104094; // 您已在战场之中
const NOT_OPEN = 30104032; // 仙域争锋还未开启

const toCrossRival = (): void => {
  // A model that does not exist yet counts as a closed event, so the player gets the tip.
  if (GameModules.CrossRivalModel?.checkActivityIsOpen()) openBehindClouds(CROSS_RIVAL);
  else tip(NOT_OPEN);
};

/** The phases of a day of the rivals' event: icon, and the field with the end of the phase. */
const RIVAL_STAGES: Record<number, [icon: string, end: 'firstStageEnd' | 'secondtStageEnd']> = {
  2: ['main_icon_xianyuzhengfeng2', 'firstStageEnd'],
  4: ['main_icon_xianyuzhengfeng1', 'secondtStageEnd'],
};

export const CrossRivalIconRule = entry(
  {
    window: CROSS_RIVAL,
    shown: () => opens(CROSS_RIVAL),
    red: () => false,
    draw(rule) {
      const season = table('CrossRivalOpenConfig')[GameModules.CrossRivalModel.getCrossRivalId()];
      if (!season) return;
      // Other stages get the plain icon and no end field, so no countdown is started for them.
      const [icon, end] = RIVAL_STAGES[GameModules.CrossRivalModel.getCrossRivalStage()] ?? [
        'main_icon_xianyuzhengfeng',
      ];
      rule.setIcon(icon);
      // The field counts seconds from midnight in GMT+8: 72,000 would mean 20:00.
      if (end) rule.countTo(DateUtils.getGMT8TodayStartTime(now()) + 1000 * season[end]);
    },
    tap: toCrossRival,
  },
  { TapExcute: toCrossRival },
);

/**
 * Refuses while the entrance or the reward panel is showing. A class that is not registered is
 * skipped.
 */
function jumpToRivals(): void {
  if (
    [registry.get('PagodaGetRewardPanel'), classOf(CROSS_RIVAL)].some(
      (type) => type && GameModules.ViewManager.isShow(type),
    )
  ) {
    tip(BUSY);
    return;
  }
  if (!opens(CROSS_RIVAL)) {
    tip(NOT_OPEN);
    return;
  }
  // Pop-ups are closed only after both checks, so a refused jump leaves the screen as it was.
  GameModules.ViewManager.closeAllPopUp();
  openWindow(CROSS_RIVAL);
}

/** The fight covers only a part of the screen; the map is visible above and below it. */
const fight: FightKind = {
  raid: 'CrossRivalBattleRaid',
  window: 'CrossRivalBattleWin',
  background: 'battle_crossRival_001',
  music: '',
  speedRow: 2,
};

export const rivals = feature({
  red: {
    CrossRivalShopTab_1: () => registry.get('CrossRivalExchangeShopPanel')?.checkShowRedPoint_1(),
    CrossRivalTaskTab_1: () => registry.get('CrossRivalTaskMainWin')?.checkShowRedPoint_1(),
    CrossRivalTaskTab_2: () => registry.get('CrossRivalTaskMainWin')?.checkShowRedPoint_2(),
  },
  system: System.RivalMap,
  fights: { [RivalKind.Robot]: fight, [RivalKind.Player]: fight, [RivalKind.Defender]: fight },
  jumps: { 413: jumpToRivals },
  guides: { 413: ['CrossRivalEntrancePanel'], 4131: ['CrossRivalMainView'] },
});
