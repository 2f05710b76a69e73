/*
 * Supplies example data with which the windows of the double tower mode can be opened on their
 * own. An entry is usually a function that returns the window's opening arguments. Where a window
 * reads from the model instead, the function first writes into the model and then returns what is
 * left to pass.
 */
import { GameModules } from '../../core/modules/GameModules';
import { beside, type Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import { closeWindow } from '../../ui/entries/questions';
import type { RankLog, TowerRank } from './messages';

const dbid = '1'.repeat(24);
/**
 * The index raises the levels, so the four heroes have 10, 11, 12 and 13 and can be told apart.
 */
const heroes = [126_171, 126_271, 126_161, 126_141].map((id, i) => ({ id, level: 10 + i }));
const rival = { dbid, name: 'Ann', level: 40, kungfuId: 1, power: 900 };
/** Four different levels, and one that raises the first hero's level. */
const skills = { 1001: 0, 1011: 12, 1021: 28, 2001: 80, 4031: 90 };
const DAY = 86_400;
/**
 * A function, so that the ages are counted from the server's time at the moment of showing. The
 * times are in seconds.
 */
const logs = (): RankLog[] => {
  const now = Math.floor(GameServer.serverTimeMilli / 1000);
  const before = (days: number, score: number, more?: Partial<RankLog>): RankLog => ({
    ...{ dbid, name: 'Bartholomew Ash', level: 120, kungfuId: 1, revenge: 0 },
    ...{ score, logtime: now - days * DAY, ...more },
  });
  // One row for each case: no opponent id, an avenged defeat, a victory and a heavy defeat.
  return [before(40, -1, { dbid: '' }), before(12, -1, { revenge: 1 }), before(2, 2), before(1, -12)];
};
const rank: TowerRank = { ...rival, point: 21, outbound: heroes, formationSkill: skills };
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
  DoubleTowerFormationView: () => [skills],
  DoubleTowerLogPanel() {
    Object.assign(GameModules.DoubleTowerModel, { _logList: logs() });
    return [];
  },
  DoubleTowerTeamCopy: () => [heroes],
  DoubleTowerHeroCardListView: beside(
    'DoubleTowerRankMainWin',
    'commonWin.viewStack.children.0.board.list.children.0.rankIcon',
  ),
  ChatDoubleTowerDetail: () => [heroes],
  DoubleTowerSettlementView: () => [settlement(true)],
  DoubleTowerDuelSettlementView: () => [settlement(false)],
  DoubleTowerRankSettlementView() {
    // The window compares the two values, so 2 and 3 show the gain of one point.
    Object.assign(GameModules.DoubleTowerModel, { lastMyPoint: 2, _myPoint: 3 });
    return [settlement(true)];
  },
};
