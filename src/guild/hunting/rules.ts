import type { Gear } from '../../battle/fight/kinds/gears';
import type { FightRecord } from '../../battle/record/types';
import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Hunt } from './messages';

/** A daily damage threshold of the guild and its rewards. */
export type Threshold = Gear & { rewards: Stack[] };

export interface HuntingTables {
  /** `plusCount`: maximum number of cheers. */
  GuildConfig?: Rows<{ plusCount: number }>;
  GuildBaseConfig?: {
    /** Monster id. */
    guildBossId: number;
    /** Fights and cheers per member and day. */
    guildBossCount: number;
    guildBossPlusDailyCount: number;
    /** Attribute bonus per cheer. */
    guildBossPlusAttrs: Record<number, number>;
    guildRewardShow: Stack[];
    /** Thresholds up to this damage are always listed. */
    bossDamageShow: number;
  };
  GuildBossConfig?: Rows<Threshold>;
}

/** Thresholds in ascending order. */
export const thresholdsOf = ({ GuildBossConfig }: HuntingTables): Threshold[] =>
  records(GuildBossConfig).sort((a, b) => a.damage - b.damage);

export const nextThreshold = (list: readonly Threshold[], damage: number): Threshold | undefined =>
  list.find((one) => one.damage > damage);

/** Thresholds for the list: those up to a damage, further reached ones and the next one. */
export function listedThresholds(list: readonly Threshold[], damage: number, shown: number): Threshold[] {
  const next = damage < shown ? undefined : nextThreshold(list, Math.max(damage, shown));
  return list.filter((one) => one.damage <= Math.max(shown, damage) || one === next);
}

/** Rewards of the thresholds between two amounts of damage. */
export function rewardsBetween(list: readonly Threshold[], before: number, after: number): Stack[] {
  return list.filter(({ damage }) => damage > before && damage <= after).flatMap(({ rewards }) => rewards);
}

/** Damage dealt by the player's side. */
export const damageIn = ({ damage = {} }: Pick<FightRecord, 'damage'>): number =>
  Object.entries(damage).reduce((sum, [position, value]) => (Number(position) > 0 ? sum + value : sum), 0);

export const fightsLeft = ({ count }: Pick<Hunt, 'count'>, { GuildBaseConfig }: HuntingTables): number =>
  Math.max(0, (GuildBaseConfig?.guildBossCount ?? 0) - count);

/** Whether the player can take part. If he used up his fights in another guild, he has to wait until tomorrow. */
export const isHunter = (hunt: Pick<Hunt, 'count' | 'hasMoved'>, tables: HuntingTables): boolean =>
  fightsLeft(hunt, tables) > 0 || !hunt.hasMoved;

/** Thresholds whose rewards a player can claim. He must have fought today. */
export function dueThresholds(hunt: Omit<Hunt, 'assists' | 'log' | 'end'>, tables: HuntingTables): Threshold[] {
  if (!hunt.count || !isHunter(hunt, tables)) return [];
  const isDue = ({ id, damage, rewards }: Threshold) =>
    damage <= hunt.damage && rewards.length > 0 && !hunt.claimed.includes(id);
  return thresholdsOf(tables).filter(isDue);
}

export const mostCheers = ({ GuildConfig }: HuntingTables, level: number): number =>
  GuildConfig?.[level]?.plusCount ?? 0;
