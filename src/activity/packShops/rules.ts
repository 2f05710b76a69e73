import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';

export const [SPECIAL, WELFARE, LUCKY, SELECTION] = [18, 19, 31, 42];

/** A level of luck: how likely a pack brings double, in ten thousandths, and the points that reaching the level needs. */
export interface LuckRow {
  rewards: number;
  score: number;
}

/** A pack whose goods can be doubled. They lie here, not in the shop. */
export interface LuckyPack extends PackOffer {
  rewards: Stack[];
  /** What it adds to the luck. */
  score: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/packShops': {
      /** By activity and pack: after so many boxes it costs nothing once. */
      Activity19Config: Rows<Rows<{ count: number }>>;
      /** By activity and level, and by activity and pack. */
      Activity31Config: Rows<Rows<LuckRow>>;
      Activity31GiftConfig: Rows<Rows<LuckyPack>>;
    };
  }
}

export const CERTAIN = 10_000;
/** So many times the goods come when somebody is lucky. */
export const LUCKY_FACTOR = 2;

/** The level and the points towards the next one, after more of them have come. */
export function grownLuck(levels: Rows<LuckRow>, level: number, points: number): [level: number, points: number] {
  const next = levels[level + 1];
  return next && next.score > 0 && points >= next.score
    ? grownLuck(levels, level + 1, points - next.score)
    : [level, points];
}
