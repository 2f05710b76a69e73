import { records, type Tables } from '../../core/config/rows';
import { mergeStacks, type Stack } from '../../ui/rows';
import { type HarvestRow, LANDS, type LandLevel } from './rows';

/** Plot → level. The negative plot id holds the highest level with a claimed reward. */
export type Levels = Readonly<Record<number, number>>;

export const levelsOf = (tables: Tables, id: number, land: number): LandLevel[] =>
  records(tables.Activity50Config?.[id]?.[land]);
export const harvestsOf = (tables: Tables, id: number): HarvestRow[] => records(tables.Activity50RewardConfig?.[id]);

export const levelAt = (levels: Levels, land: number): number => levels[land] ?? 0;
const takenAt = (levels: Levels, land: number): number => levels[-land] ?? 0;

export const isReceived = (levels: Levels, land: number, level: number): boolean => level <= takenAt(levels, land);

/** Unclaimed rewards for the reached levels of a field, the lowest first. */
export const openRewards = (rows: readonly LandLevel[], levels: Levels, land: number): Stack[] =>
  rows.flatMap(({ level, reward }) =>
    reward && level > 0 && level <= levelAt(levels, land) && !isReceived(levels, land, level) ? [reward] : [],
  );

/** Number of fully grown plots. */
export const harvestCount = (tables: Tables, id: number, levels: Levels): number =>
  LANDS.filter((land) => {
    const level = levelAt(levels, land);
    return level > 0 && !tables.Activity50Config?.[id]?.[land]?.[level + 1];
  }).length;

/** Combines the rewards of a plot into one displayed item: amounts of the same item are added, a different item replaces it. */
export const shownReward = (rewards: readonly Stack[]): Stack | undefined => {
  const last = rewards.at(-1);
  if (!last) return undefined;
  const from = rewards.findLastIndex(({ id }) => id !== last.id) + 1;
  return mergeStacks(rewards.slice(from))[0];
};

/** First unfinished task of each group, or its last one. Skips missing tasks. */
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
