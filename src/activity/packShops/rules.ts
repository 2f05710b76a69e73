import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';

export const [SPECIAL, WELFARE, LUCKY, SELECTION] = [18, 19, 31, 42];

/** A luck level: the chance in 1/10000 that a pack is doubled, and the points required for the level. */
export interface LuckRow {
  rewards: number;
  score: number;
}

/** A pack whose content can be doubled. The content is defined here, not in the shop. */
export interface LuckyPack extends PackOffer {
  rewards: Stack[];
  /** Luck points added by a purchase. */
  score: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/packShops': {
      /** By activity, then by pack: number of boxes after which it is free once. */
      Activity19Config: Rows<Rows<{ count: number }>>;
      /** `Activity31Config` by activity, then by level; `Activity31GiftConfig` by activity, then by pack. */
      Activity31Config: Rows<Rows<LuckRow>>;
      Activity31GiftConfig: Rows<Rows<LuckyPack>>;
    };
  }
}

export const CERTAIN = 10_000;
/** Multiplier of the content in a lucky case. */
export const LUCKY_FACTOR = 2;

/** The new level and its points after some were added. */
export function grownLuck(levels: Rows<LuckRow>, level: number, points: number): [level: number, points: number] {
  const next = levels[level + 1];
  return next && next.score > 0 && points >= next.score
    ? grownLuck(levels, level + 1, points - next.score)
    : [level, points];
}
