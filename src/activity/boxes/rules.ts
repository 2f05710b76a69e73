import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const BOXES = 49;
/** What pays for a draw, for a box of the player's choice, and in the shop. */
export const [TICKET, VOUCHER, PEARL] = [212, 210, 211];

/** The module numbers of what the player can ask for. */
export enum Step {
  Draw,
  Pick,
  Exchange,
  Score,
}

/** What lies behind the slots of the board. */
export enum Found {
  /** Makes the box better. */
  Mark = 1,
  Key = 2,
}

export const SLOTS = 9;
export const KEYS = 2;
export const MARKS_A_LEVEL = 2;
export const TOP_LEVEL = 4;
/** So many boxes can be paid at once; they share one board. */
export const DRAWS = [1, 5] as const;

export const levelWith = (marks: number): number => Math.min(TOP_LEVEL, 1 + Math.floor(marks / MARKS_A_LEVEL));

/** By the level of a box where nothing else is said. */
export interface BoxesRow {
  /** The item that pays for a draw. */
  cost: number;
  /** What each draw brings besides. */
  gift: Stack;
  /** Entries of the shop: in the window of packs, and for pearls. */
  giftIds: number[];
  shopIds: number[];
  taskIds: number[];
  /** A box brings one of these for each draw, all of them equally likely. */
  rewardShow: Rows<Stack[]>;
  /** How likely the level is, in hundredths of a percent. */
  weightShow: Rows<number>;
  name: Rows<number>;
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds: { id: number; rate: number }[];
}

/** A box that the player chooses himself. */
export interface ExchangeRow {
  type: number;
  cost: Stack;
  /** Its picture where it has no figure. */
  icon: string;
  /** A picture, too. */
  name: string;
  spineRes?: string;
  desc: number;
  /** One of them; the weights are hundredths of a percent. */
  rewards: (Stack & { weight: number })[];
  /** Of these the player sees how many he has. */
  showIds?: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/boxes': {
      Activity49Config: Rows<BoxesRow>;
      /** By activity and type. */
      Activity49RewardConfig: Rows<Rows<ExchangeRow>>;
    };
  }
}

export const exchangesOf = (tables: Tables, id: number): ExchangeRow[] => records(tables.Activity49RewardConfig?.[id]);

/** Level → one share of a whole. */
export const levelsOf = ({ weightShow }: BoxesRow): [level: number, weight: number][] =>
  Object.entries(weightShow).map(([level, weight]) => [Number(level), weight ?? 0]);
