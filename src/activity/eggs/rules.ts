import type { Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { EggBase } from './rows';

/** A place of the nest contains the quality of an egg or, from this number on, the id of a hatched pet. */
const PETS_FROM = 10;
const ALL = 10_000;
/** Key of the counter of nests without a rare egg. */
export const LEVEL = 1;
/** Qualities. Only rare eggs are red. */
export const [HIGH, RARE] = [6, 7];

export const isPet = (value: number): boolean => value >= PETS_FROM;
export const openedIn = (nest: readonly number[]): number => nest.filter(isPet).length;

/** Probability by position that an egg is opened next, in 1/10000. The last one gets the rounding difference, so that the sum is exact. */
export function sharesOf(weights: Record<number, number>, nest: readonly number[]): Map<number, number> {
  const shares = new Map<number, number>();
  const weightOf = (value: number): number => (isPet(value) ? 0 : (weights[value] ?? 0));
  const sum = nest.reduce((all, value) => all + weightOf(value), 0);
  let left = ALL;
  for (const [place, value] of nest.entries()) {
    if (isPet(value) || !sum) continue;
    const share = Math.min(left, Math.ceil((weightOf(value) / sum) * ALL));
    shares.set(place, share);
    left -= share;
  }
  return shares;
}

/** Price of the next egg; undefined when all are open. */
export function smashCost(base: EggBase, nest: readonly number[], has: (cost: Stack) => boolean): Stack | undefined {
  const opened = openedIn(nest);
  if (opened === nest.length) return undefined;
  return !opened && has(base.firstDrawCost) ? base.firstDrawCost : base.drawCost[opened];
}

/** Probability that the next nest contains a rare egg, in 1/10000. */
export const rareRate = ({ Activity38RefreshConfig: rows }: Tables, level = 1): number =>
  (rows?.[level] ?? rows?.[1])?.rateShow ?? 0;

export const hasRare = (nest: readonly number[]): boolean => nest.some((value) => value >= RARE && !isPet(value));
