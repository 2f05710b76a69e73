import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';
import type { ScoreRow } from '../base/tables';

export const HERBS = 35;
/** The item that stands for the points of the event. They lie in its score, not in the bag. */
export const FRAGRANCE = 152;
/** Module of the server: what so many points bring. */
export const CLAIM = 2;
const ALL = 10_000;

/** A pack. What lies in it stands here, not in the shop. */
export interface HerbPack extends PackOffer {
  reward: Stack[];
  /** The points that it brings before the bonus. */
  extraRewards: number;
}

/** From this level of the alchemist on, packs bring so much more, in ten thousandths. */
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

/** All that so many points have reached: first what comes once, then, at equal distances, what comes again and again. */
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
