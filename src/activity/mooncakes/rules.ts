import type { Rows, Tables } from '../../core/config/rows';
import { safeNumberAnd, safeNumberLeftShift, safeNumberOr } from '../../core/util/wideBits';
import type { Stack } from '../../ui/rows';
import type { PassLevels, PassSettings } from '../base/passes/rules';
import { looks } from './looks';

export const MOONCAKES = 51;

/** Request codes. The first three belong to the pass. */
export enum Step {
  Credit,
  Rewards,
  BuyCredit,
  Reveal,
}

/** Result of an attempt. */
export enum Made {
  Well,
  /** The amount of one filling was wrong. */
  Nearly,
  Badly,
}

/** Keys of the counters for refunds and revealed formulas. Other keys are levels of the pass. */
export const [REFUNDS, REVEALS] = [-1, -2];

/** Filling → amount per piece. */
export type Formula = Readonly<Record<number, number>>;

/** Comparison of two neighbouring amounts in a hint. */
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
  /** The formula, hidden until the player has discovered it. */
  consume: Formula;
  /** The minimum and maximum number of ingredients. */
  range: readonly [least: number, most: number];
  /** The ingredients in order, each with the sign before it. */
  symbols: readonly { sy: Sign; id: number }[];
  /** Additional costs per piece, always visible. */
  exConsume: readonly Stack[];
  reward: readonly Stack[];
  /** Additional reward of the first success. */
  firstReward: readonly Stack[];
}

export interface FestivalRow {
  skin: number;
  payId: number;
  advancedPayId: number;
  buyExp: Stack;
  buyLevel: number;
  /** Fillings in the order of their bowls. */
  material: readonly number[];
  /** Maximum number of refunded failures and of revealed formulas for owners of the pass. */
  redressTimes: number;
  quickUnlockTimes: number;
  /** Rewards shown in the offer of the paid sides. */
  show_1: readonly Stack[];
  show_2: readonly Stack[];
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds: readonly { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/mooncakes': {
      Activity51Config: Rows<FestivalRow>;
      /** By activity, then by day. */
      Activity51TypeConfig: Rows<Rows<{ styleId: readonly number[] }>>;
      /** By activity, then by style. */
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

/** Whether a formula is known. Each one is a bit of `record`. */
export const isKnown = (record: number, style: number): boolean =>
  safeNumberAnd(record, safeNumberLeftShift(1, style)) > 0;
export const withStyle = (record: number, style: number): number => safeNumberOr(record, safeNumberLeftShift(1, style));

const fillingsOf = (formula: Formula): number[] => Object.keys(formula).map(Number);
export const amountOf = (formula: Formula): number => Object.values(formula).reduce((sum, count) => sum + count, 0);

/** Returns why a guess is invalid: ingredients that the hint does not contain, or a wrong number of them. */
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

/** Total costs of `count` pieces. */
export const costOf = ({ exConsume }: StyleRow, formula: Formula, count: number): Stack[] =>
  [...fillingsOf(formula).map((id) => ({ id, count: formula[id] })), ...exConsume].map((one) => ({
    id: one.id,
    count: one.count * count,
  }));
