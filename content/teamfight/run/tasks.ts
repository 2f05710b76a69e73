import { Item } from '../../kit';
import { type EventTask, eventTasks } from '../../tasks/events';
import { TaskKind } from '../../tasks/kinds';

const [LIST, DAILY] = [11, 1];
const [FIRST, TEXT] = [321_001, 30_136_100];

/** What the team fight asks for, every day and in a season. */
const tasks: (EventTask & { says: string })[] = [
  { says: '今日赢下3关', kind: TaskKind.WinTeamFights, target: 3, reward: [Item.ElfDust, 8], cycle: DAILY },
  { says: '今日完成1次挑战', kind: TaskKind.EndTeamRuns, target: 1, reward: [Item.TeamFightTicket, 1], cycle: DAILY },
  { says: '今日在商店购买15次', kind: TaskKind.BuyForTeam, target: 15, reward: [Item.ElfCore, 2], cycle: DAILY },
  { says: '本赛季赢下10关', kind: TaskKind.WinTeamFights, target: 10, reward: [Item.ElfBell, 1] },
  { says: '本赛季赢下30关', kind: TaskKind.WinTeamFights, target: 30, reward: [Item.Multiplier, 1] },
  { says: '本赛季赢下80关', kind: TaskKind.WinTeamFights, target: 80, reward: [Item.ElfBell, 5] },
  { says: '本赛季完成5次挑战', kind: TaskKind.EndTeamRuns, target: 5, reward: [Item.TeamFightTicket, 2] },
  { says: '本赛季完成15次挑战', kind: TaskKind.EndTeamRuns, target: 15, reward: [Item.Multiplier, 3] },
];

export const taskRows = Object.fromEntries(
  Object.entries(eventTasks(FIRST, TEXT, tasks)).map(([id, row]) => [id, { ...row, type: LIST }]),
);
export const taskTexts = Object.fromEntries(tasks.map(({ says }, i) => [TEXT + i, says]));
