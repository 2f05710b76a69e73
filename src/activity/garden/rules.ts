import { records, type Tables } from '../../core/config/rows';
import { mergeStacks, type Stack } from '../../ui/rows';
import { type HarvestRow, LANDS, type LandLevel } from './rows';

/** Land → its level, and under the negative land the highest level whose reward was taken. */
export type Levels = Readonly<Record<number, number>>;

export const levelsOf = (tables: Tables, id: number, land: number): LandLevel[] =>
  records(tables.Activity50Config?.[id]?.[land]);
export const harvestsOf = (tables: Tables, id: number): HarvestRow[] => records(tables.Activity50RewardConfig?.[id]);

export const levelAt = (levels: Levels, land: number): number => levels[land] ?? 0;
const takenAt = (levels: Levels, land: number): number => levels[-land] ?? 0;

export const isReceived = (levels: Levels, land: number, level: number): boolean => level <= takenAt(levels, land);

/** Rewards of a land for levels that it has reached and the player has not taken, the lowest first. */
export const openRewards = (rows: readonly LandLevel[], levels: Levels, land: number): Stack[] =>
  rows.flatMap(({ level, reward }) =>
    reward && level > 0 && level <= levelAt(levels, land) && !isReceived(levels, land, level) ? [reward] : [],
  );

/** Lands that grow no further. */
export const harvestCount = (tables: Tables, id: number, levels: Levels): number =>
  LANDS.filter((land) => {
    const level = levelAt(levels, land);
    return level > 0 && !tables.Activity50Config?.[id]?.[land]?.[level + 1];
  }).length;

/** What a land shows of its rewards: one thing. Another one takes its place; more of the same is added. */
export const shownReward = (rewards: readonly Stack[]): Stack | undefined => {
  const last = rewards.at(-1);
  if (!last) return undefined;
  const from = rewards.findLastIndex(({ id }) => id !== last.id) + 1;
  return mergeStacks(rewards.slice(from))[0];
};

/** Of each group the first task that is not done with, or the last one. What is not there is passed over. */
export function tasksToShow<Task extends { id: number; status: number }>(
  rows: readonly { group: number; sort: number; taskId: number }[],
  tasks: readonly Task[],
  rewarded: number,
): Task[] {
  const groups = new Map<number, Task[]>();
  for (const { group, taskId } of [...rows].sort((a, b) => a.group - b.group || a.sort - b.sort)) {
    const task = tasks.find(({ id }) => id === taskId);
    if (task) groups.set(group, [...(groups.get(group) ?? []), task]);
  }
  return [...groups.values()].map((group) => group.find(({ status }) => status !== rewarded) ?? group.at(-1)!);
}
