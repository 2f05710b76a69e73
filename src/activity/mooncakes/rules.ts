import type { Rows, Tables } from '../../core/config/rows';
import { safeNumberAnd, safeNumberLeftShift, safeNumberOr } from '../../core/util/wideBits';
import type { Stack } from '../../ui/rows';
import type { PassLevels, PassSettings } from '../base/passes/rules';
import { looks } from './looks';

export const MOONCAKES = 51;

/** What the client asks of the activity; the first three belong to its pass. */
export enum Step {
  Credit,
  Rewards,
  BuyCredit,
  Reveal,
}

/** How a mooncake turned out. */
export enum Made {
  Well,
  /** The amount of a single filling was wrong. */
  Nearly,
  Badly,
}

/** Counters among the records, which are the levels of the pass otherwise. */
export const [REFUNDS, REVEALS] = [-1, -2];

/** So much of each filling goes into one piece. */
export type Formula = Readonly<Record<number, number>>;

/** How the amounts of two neighbours in a hint compare. */
export enum Sign {
  None,
  Equal,
  More,
}

export interface StyleRow {
  styleId: number;
  name: number;
  quality: number;
  shape: number;
  /** Hidden until the player has found it out. */
  consume: Formula;
  /** The fewest and the most fillings in one piece. */
  range: readonly [least: number, most: number];
  /** The fillings, each with the sign before it. */
  symbols: readonly { sy: Sign; id: number }[];
  /** Costs of each piece that are no secret. */
  exConsume: readonly Stack[];
  reward: readonly Stack[];
  /** What the first success brings besides. */
  firstReward: readonly Stack[];
}

export interface FestivalRow {
  skin: number;
  payId: number;
  advancedPayId: number;
  buyExp: Stack;
  buyLevel: number;
  /** The fillings, in the order of their bowls. */
  material: readonly number[];
  /** So many failures cost nothing, and so many formulas are told, to those who have bought that side of the pass. */
  redressTimes: number;
  quickUnlockTimes: number;
  /** What the offer of the bought sides shows. */
  show_1: readonly Stack[];
  show_2: readonly Stack[];
  /** What lies in treasure boxes, of 10,000. Only local servers read it. */
  finds: readonly { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/mooncakes': {
      Activity51Config: Rows<FestivalRow>;
      /** By activity and day. */
      Activity51TypeConfig: Rows<Rows<{ styleId: readonly number[] }>>;
      /** By activity and style. */
      Activity51RewardConfig: Rows<Rows<StyleRow>>;
      Activity51BattlepassConfig: Rows<PassLevels>;
      /** The credit of each task, by activity. */
      Activity51ScoreConfig: Rows<Rows<{ score: number }>>;
    };
  }
}

export function mooncakePassOf(tables: Tables, id: number): PassSettings | undefined {
  const levels = tables.Activity51BattlepassConfig?.[id];
  const row = tables.Activity51Config?.[id];
  if (!levels || !row) return undefined;
  const { payId, advancedPayId, buyExp, buyLevel, skin, show_1, show_2 } = row;
  const scores = tables.Activity51ScoreConfig?.[id] ?? {};
  const creditId = looks[skin].passScoreId;
  return { levels, payId, advancedPayId, buyExp, buyLevel, scores, creditId, shown: [show_1, show_2] };
}

/** Each formula that the player has found is a bit of one number. */
export const isKnown = (record: number, style: number): boolean =>
  safeNumberAnd(record, safeNumberLeftShift(1, style)) > 0;
export const withStyle = (record: number, style: number): number => safeNumberOr(record, safeNumberLeftShift(1, style));

const fillingsOf = (formula: Formula): number[] => Object.keys(formula).map(Number);
export const amountOf = (formula: Formula): number => Object.values(formula).reduce((sum, count) => sum + count, 0);

/** Why a guess cannot be tried: it has other fillings than the hint names, or too few or too many of them. */
export function faultOf({ consume, range }: StyleRow, guess: Formula): 'fillings' | 'amount' | undefined {
  const fillings = fillingsOf(guess).filter((id) => guess[id] > 0);
  if (fillings.length !== fillingsOf(consume).length || fillings.some((id) => !consume[id])) return 'fillings';
  const amount = amountOf(guess);
  return amount < range[0] || amount > range[1] ? 'amount' : undefined;
}

export function judge({ consume }: StyleRow, guess: Formula): Made {
  const wrong = fillingsOf(consume).filter((id) => consume[id] !== guess[id]).length;
  return [Made.Well, Made.Nearly][wrong] ?? Made.Badly;
}

/** What so many pieces cost. */
export const costOf = ({ exConsume }: StyleRow, formula: Formula, count: number): Stack[] =>
  [...fillingsOf(formula).map((id) => ({ id, count: formula[id] })), ...exConsume].map((one) => ({
    id: one.id,
    count: one.count * count,
  }));
