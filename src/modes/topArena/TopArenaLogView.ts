import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { listWindow } from '../../ui/lists/listWindow';
import type { FightLog } from '../base/FightLogItem';
import type { LadderLog } from '../base/ladder';

const TITLE = 30031403; // 对战记录
const NOT_OPEN = 30098018; // 现在不是海选时间

const rowOf = (log: LadderLog): FightLog => {
  const { win, atk, rank, enemyRank, rankChange, logtime } = log;
  const moved = rankChange ? ` ${rankChange < 0 ? '↑' : '↓'}${Math.abs(rankChange)}` : '';
  return {
    other: log,
    won: win === 1,
    attacked: atk === 1,
    change: say('第{0}名', rank) + moved,
    note: say('对方第{0}名', enemyRank),
    time: logtime,
  };
};

/** The player's audition fights, newest first. */
export class TopArenaLogView extends listWindow({
  title: TITLE,
  cell: 'FightLogItem',
  empty: () => say('还没有对战记录'),
  rows: () =>
    [...GameModules.TopArenaModel.getLogList()].sort((a, b) => b.logtime - a.logtime).map((log) => rowOf(log)),
  events: [MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE],
}) {
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = GameModules.TopArenaModel.IsAuditionOpen();
    if (!isOpen && showTip !== false) tip(NOT_OPEN);
    return isOpen;
  }

  protected override OnOpen(): void {
    super.OnOpen();
    GameModules.TopArenaModel.sendChallengeLog();
  }
}
