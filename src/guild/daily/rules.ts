import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** Task list of the guild, and its page in the shops. */
export const [GUILD_TASKS, GUILD_TAB] = [5, 5];
/** Item: points for the player's guild, which count on that day. */
export const GUILD_POINTS = 308;

export interface DailyTables {
  /** Rewards for the guild's daily points. */
  GuildBaseConfig?: { guildDailyReward: Record<number, Stack[]> };
  /** Blessings for the champion's guild. The attributes count in fights for the arena. */
  TempleFightGuildBuffConfig?: Rows<{ skill: number; attrs?: Attributes }>;
}

/** Milestones with rewards, in ascending order. */
export const milestonesOf = ({ GuildBaseConfig }: DailyTables): [points: number, rewards: Stack[]][] =>
  Object.entries(GuildBaseConfig?.guildDailyReward ?? {}).flatMap(([points, rewards]) =>
    rewards.length ? [[Number(points), rewards]] : [],
  );

/** Reached milestones with an unclaimed reward. */
export const dueMilestones = (tables: DailyTables, points: number, taken: readonly number[]): number[] =>
  milestonesOf(tables).flatMap(([needed]) => (needed <= points && !taken.includes(needed) ? [needed] : []));
