/*
 * Builds the season's tasks with the common event helper, then marks the rows as tasks of the
 * horse race.
 */
import { TASKS } from '../../../src/modes/horseRace/consts';
import { eventTasks, TaskKind } from '../../kit';
import { FIRST_TASK } from '../things';

/**
 * The same item ids as in the season's offers; keep both in step.
 */
const [TICKET, COIN, DOUBLE, PROTECT] = [414, 415, 416, 417];

/** Tasks of a season. */
const { TaskConfig } = eventTasks(FIRST_TASK, [
  { says: '完成1场排位赛', kind: TaskKind.RideRankedRaces, target: 1, gives: { [TICKET]: 2 } },
  { says: '完成5场排位赛', kind: TaskKind.RideRankedRaces, target: 5, gives: { [TICKET]: 3, [COIN]: 20 } },
  { says: '完成12场排位赛', kind: TaskKind.RideRankedRaces, target: 12, gives: { [DOUBLE]: 2, [COIN]: 40 } },
  { says: '在排位赛中5次进入前两名', kind: TaskKind.LeadRankedRaces, target: 5, gives: { [PROTECT]: 2 } },
  { says: '在排位赛中3次获得第一名', kind: TaskKind.WinRankedRaces, target: 3, gives: { [DOUBLE]: 3 } },
]);

/**
 * The type is written after the spread, so it replaces whatever type the helper gave the row,
 * while ids stay as they are. The base table of the race lists five task ids from FIRST_TASK on,
 * so a sixth task has to be added there as well.
 */
export const tables = {
  TaskConfig: Object.fromEntries(Object.entries(TaskConfig).map(([id, row]) => [id, { ...row, type: TASKS }])),
};
