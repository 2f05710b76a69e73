import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Its list of tasks, and its page of the shops. */
export const [GUILD_TASKS, GUILD_TAB] = [5, 5];

export interface DailyTables {
  /** What members get when the guild has so many points on a day. */
  GuildBaseConfig?: { guildDailyReward: Record<number, Stack[]> };
  TempleFightGuildBuffConfig?: Rows<{ skill: number }>;
}

/** From the lowest to the highest. */
export const milestonesOf = ({ GuildBaseConfig }: DailyTables): [points: number, rewards: Stack[]][] =>
  Object.entries(GuildBaseConfig?.guildDailyReward ?? {}).map(([points, rewards]) => [Number(points), rewards]);

/** Those that are reached and whose rewards somebody has not taken. */
export const dueMilestones = (tables: DailyTables, points: number, taken: readonly number[]): number[] =>
  milestonesOf(tables).flatMap(([needed]) => (needed <= points && !taken.includes(needed) ? [needed] : []));
