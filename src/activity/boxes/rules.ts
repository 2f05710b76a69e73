import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const BOXES = 49;
/** Items: ticket for a draw, voucher for a selected box, shop currency. */
export const [TICKET, VOUCHER, PEARL] = [212, 210, 211];

/** Request codes. */
export enum Step {
  Draw,
  Pick,
  Exchange,
  Score,
}

/** Content of a slot. */
export enum Found {
  /** Upgrades the box. */
  Mark = 1,
  Key = 2,
}

export const SLOTS = 9;
export const KEYS = 2;
export const MARKS_A_LEVEL = 2;
export const TOP_LEVEL = 4;
/** Number of boxes that can be bought at once. They share one board. */
export const DRAWS = [1, 5] as const;

export const levelWith = (marks: number): number => Math.min(TOP_LEVEL, 1 + Math.floor(marks / MARKS_A_LEVEL));

/** Values by box level, unless noted otherwise. */
export interface BoxesRow {
  /** Item needed for a draw. */
  cost: number;
  /** Additional reward of each draw. */
  gift: Stack;
  /** Entries of the window of packs and of the shop for pearls, by their keys in `ActivityShopConfig`. */
  giftIds: number[];
  shopIds: number[];
  taskIds: number[];
  /** Possible rewards, all with the same probability. Each draw gives one. */
  rewardShow: Rows<Stack[]>;
  /** Probability of the level in 1/10000. */
  weightShow: Rows<number>;
  name: Rows<number>;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds: { id: number; rate: number }[];
}

/** A box that the player can select. */
export interface ExchangeRow {
  type: number;
  cost: Stack;
  /** Picture, if it has no animated figure. */
  icon: string;
  /** Picture with its name. */
  name: string;
  spineRes?: string;
  desc: number;
  /** Possible rewards, of which one is drawn. Weights in 1/10000. */
  rewards: (Stack & { weight: number })[];
  /** Items whose number is displayed. */
  showIds?: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/boxes': {
      Activity49Config: Rows<BoxesRow>;
      /** By activity, then by type. */
      Activity49RewardConfig: Rows<Rows<ExchangeRow>>;
    };
  }
}

export const exchangesOf = (tables: Tables, id: number): ExchangeRow[] => records(tables.Activity49RewardConfig?.[id]);

/** The probability of each level as a fraction. */
export const levelsOf = ({ weightShow }: BoxesRow): [level: number, weight: number][] =>
  Object.entries(weightShow).map(([level, weight]) => [Number(level), weight ?? 0]);
