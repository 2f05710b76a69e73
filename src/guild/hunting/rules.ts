import type { Gear } from '../../battle/fight/kinds/gears';
import type { FightRecord } from '../../battle/record/types';
import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Hunt } from './messages';

/** What the guild reaches with so much damage in a day. */
export type Threshold = Gear & { rewards: Stack[] };

export interface HuntingTables {
  /** `plusCount`: so often members can cheer the hunters on together. */
  GuildConfig?: Rows<{ plusCount: number }>;
  GuildBaseConfig?: {
    /** A monster. */
    guildBossId: number;
    /** Fights of each member in a day, and how often he can cheer. */
    guildBossCount: number;
    guildBossPlusDailyCount: number;
    /** What each cheer adds to the hunters' attributes. */
    guildBossPlusAttrs: Record<number, number>;
    guildRewardShow: Stack[];
    /** Thresholds up to this damage are always listed. */
    bossDamageShow: number;
  };
  GuildBossConfig?: Rows<Threshold>;
}

/** From the lowest to the highest. */
export const thresholdsOf = ({ GuildBossConfig }: HuntingTables): Threshold[] =>
  records(GuildBossConfig).sort((a, b) => a.damage - b.damage);

export const nextThreshold = (list: readonly Threshold[], damage: number): Threshold | undefined =>
  list.find((one) => one.damage > damage);

/** All up to a damage, and beyond that what is reached and the one that comes next. */
export function listedThresholds(list: readonly Threshold[], damage: number, shown: number): Threshold[] {
  const next = damage < shown ? undefined : nextThreshold(list, Math.max(damage, shown));
  return list.filter((one) => one.damage <= Math.max(shown, damage) || one === next);
}

/** What a fight has brought that led from one damage to another. */
export function rewardsBetween(list: readonly Threshold[], before: number, after: number): Stack[] {
  return list.filter(({ damage }) => damage > before && damage <= after).flatMap(({ rewards }) => rewards);
}

/** What the player's side has done. */
export const damageIn = ({ damage = {} }: Pick<FightRecord, 'damage'>): number =>
  Object.entries(damage).reduce((sum, [position, value]) => (Number(position) > 0 ? sum + value : sum), 0);

export const fightsLeft = ({ count }: Pick<Hunt, 'count'>, { GuildBaseConfig }: HuntingTables): number =>
  Math.max(0, (GuildBaseConfig?.guildBossCount ?? 0) - count);

/** Whoever has used up his fights in another guild today takes part again tomorrow. */
export const isHunter = (hunt: Pick<Hunt, 'count' | 'hasMoved'>, tables: HuntingTables): boolean =>
  fightsLeft(hunt, tables) > 0 || !hunt.hasMoved;

/** Thresholds whose rewards wait for somebody. He must have fought today. */
export function dueThresholds(hunt: Omit<Hunt, 'assists' | 'log' | 'end'>, tables: HuntingTables): Threshold[] {
  if (!hunt.count || !isHunter(hunt, tables)) return [];
  return thresholdsOf(tables).filter(({ id, damage }) => damage <= hunt.damage && !hunt.claimed.includes(id));
}

export const mostCheers = ({ GuildConfig }: HuntingTables, level: number): number =>
  GuildConfig?.[level]?.plusCount ?? 0;
