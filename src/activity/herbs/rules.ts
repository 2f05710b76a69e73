import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';
import type { ScoreRow } from '../base/tables';

export const HERBS = 35;
/** Item that represents the points. They are stored in `score`, not in the bag. */
export const FRAGRANCE = 152;
/** Request code: claims a score reward. */
export const CLAIM = 2;
const ALL = 10_000;

/** A pack. Its content is defined here instead of in the shop. */
export interface HerbPack extends PackOffer {
  reward: Stack[];
  /** Points before the bonus. */
  extraRewards: number;
}

/** Bonus to the points of packs from an alchemy level, in 1/10000. */
export interface BonusRow {
  id: number;
  addRate: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/herbs': {
      Activity35Config: Rows<BonusRow>;
      /** By activity. */
      Activity35RewardConfig: Rows<Rows<HerbPack>>;
    };
  }
}

export const bonusAt = (tables: Tables, level: number): number =>
  records(tables.Activity35Config).findLast(({ id }) => id <= level)?.addRate ?? 0;

export const pointsOf = (base: number, rate: number): number => Math.floor((base * (ALL + rate)) / ALL);

interface Step {
  score: number;
  rewards: readonly Stack[];
}

/** All scores reached: one-time rewards first, then repeating ones at equal distances. */
export function reached(rows: { 1?: Record<number, ScoreRow>; 2?: Record<number, ScoreRow> }, points: number): Step[] {
  const [once, again] = [Object.values(rows[1] ?? {}), Object.values(rows[2] ?? {})];
  const last = once.at(-1)?.score ?? 0;
  const distance = again[0]?.score ?? 0;
  const rounds = distance > 0 ? Math.max(0, Math.floor((points - last) / distance)) : 0;
  const later = Array.from({ length: rounds }, (_, i): Step => {
    const { rewards } = again[i % again.length];
    return { score: last + (i + 1) * distance, rewards };
  });
  return [...once.filter(({ score }) => score <= points), ...later];
}
