/*
 * Turns a list of daily and season tasks into finished table rows. The list passes through
 * eventTasks, and each row of the resulting TaskConfig is copied with one common type, ready for
 * the tables of a run.
 */
import { type EventTask, eventTasks, Item, TaskKind } from '../../kit';

const [LIST, FIRST] = [11, 321_001];

/** The daily and the season tasks of the team fight. */
const tasks: EventTask[] = [
  { says: '今日赢下3关', kind: TaskKind.WinTeamFights, target: 3, gives: { [Item.ElfDust]: 8 }, daily: true },
  { says: '今日完成1次挑战', kind: TaskKind.EndTeamRuns, target: 1, gives: { [Item.TeamFightTicket]: 1 }, daily: true },
  { says: '今日在商店购买15次', kind: TaskKind.BuyForTeam, target: 15, gives: { [Item.ElfCore]: 2 }, daily: true },
  { says: '本赛季赢下10关', kind: TaskKind.WinTeamFights, target: 10, gives: { [Item.ElfBell]: 1 } },
  { says: '本赛季赢下30关', kind: TaskKind.WinTeamFights, target: 30, gives: { [Item.Multiplier]: 1 } },
  { says: '本赛季赢下80关', kind: TaskKind.WinTeamFights, target: 80, gives: { [Item.ElfBell]: 5 } },
  { says: '本赛季完成5次挑战', kind: TaskKind.EndTeamRuns, target: 5, gives: { [Item.TeamFightTicket]: 2 } },
  { says: '本赛季完成15次挑战', kind: TaskKind.EndTeamRuns, target: 15, gives: { [Item.Multiplier]: 3 } },
];

/**
 * The type stands after the spread, so LIST wins over a type that the row already has. The ids
 * stay the keys.
 */
export const taskRows = Object.fromEntries(
  Object.entries(eventTasks(FIRST, tasks).TaskConfig).map(([id, row]) => [id, { ...row, type: LIST }]),
);
