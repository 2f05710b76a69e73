import { GameModules } from '../../core/modules/GameModules';
import { beside, type Samples } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import type { TowerRank } from './messages';

const dbid = '1'.repeat(24);
const heroes = [126_171, 126_271, 126_161, 126_141].map((id, i) => ({ id, level: 10 + i }));
const rival = { dbid, name: 'Ann', level: 40, kungfuId: 1, power: 900 };
const rank: TowerRank = { ...rival, point: 21, outbound: heroes, formationSkill: {} };
const settlement = (isWin: boolean) => ({
  isWin,
  leftAvatar: { lv: 40 },
  leftName: 'Ben',
  rightAvatar: { lv: 41 },
  rightName: 'Ann',
  rewards: isWin ? [{ id: 1, count: 10 }] : [],
});

/** Leaving a battle must be confirmed. */
const end = (): void => closeWindow('DoubleTowerBattleLayer');

export const samples: Samples = {
  DoubleTowerBattleLayer: { end },
  DoubleTowerBattleMatchedPanel: { end },
  DoubleTowerPlayerInfoPanel: () => [rival, rank],
  DoubleTowerFormationView: () => [{ 1: 0 }],
  DoubleTowerTeamCopy: () => [heroes],
  DoubleTowerHeroCardListView: beside(
    'DoubleTowerRankMainWin',
    'commonWin.viewStack.children.0.board.list.children.0.rankIcon',
  ),
  ChatDoubleTowerDetail: () => [heroes],
  DoubleTowerSettlementView: () => [settlement(true)],
  DoubleTowerDuelSettlementView: () => [settlement(false)],
  DoubleTowerRankSettlementView() {
    Object.assign(GameModules.DoubleTowerModel, { lastMyPoint: 2, _myPoint: 3 });
    return [settlement(true)];
  },
};
