/*
 * Shows the model's fight log as a list window, newest fight first, and marks the log as read on
 * closing.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { listWindow } from '../../ui/lists/listWindow';
import { isPlayer } from '../../ui/people/look';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import { type FightLog, ladderFight } from '../base/FightLogItem';
import type { LadderLog } from '../base/ladder';

const model = () => GameModules.TopCombatModel;

function lineOf(log: LadderLog): FightLog {
  const robot = isPlayer(log.dbid)
    ? undefined
    : GameModules.FashionModel.CreateTopCombatRobotShowInfo(Number(log.dbid));
  // Fields of the robot replace those of the log entry with the same name. For a real player,
  // spreading undefined adds nothing.
  return ladderFight(log, { ...log, ...(robot as Fighter | undefined) });
}

/** Log of attacks by and against the player. */
export class TopCombatLogView extends listWindow({
  title: 30031403, // 对战记录
  cell: 'FightLogItem',
  // Sorting works on a copy, because getLogList hands out the model's own array.
  rows: () => [...model().getLogList()].sort((a, b) => b.logtime - a.logtime).map(lineOf),
  events: ['TOP_COMBAT_LOG_VIEW_UPDATE'],
  empty: () => say('还没有人与你在天梯上交手'),
}) {
  protected override OnClose(): void {
    model().saveLocalLogData();
  }
}
