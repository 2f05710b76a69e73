import type { Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { EggBase } from './rows';

/** A place of the nest holds the quality of an egg, or from this number on the pet that has come out. */
const PETS_FROM = 10;
const ALL = 10_000;
/** Where the counter of nests without a rare egg stands. */
export const LEVEL = 1;
/** Only rare eggs are red. */
export const [HIGH, RARE] = [6, 7];

export const isPet = (value: number): boolean => value >= PETS_FROM;
export const openedIn = (nest: readonly number[]): number => nest.filter(isPet).length;

/** How likely each egg is the next one, in hundredths of a percent: by its place. They make up the whole, the last one what is left. */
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

/** What the next egg costs; nothing when all are open. */
export function smashCost(base: EggBase, nest: readonly number[], has: (cost: Stack) => boolean): Stack | undefined {
  const opened = openedIn(nest);
  if (opened === nest.length) return undefined;
  return !opened && has(base.firstDrawCost) ? base.firstDrawCost : base.drawCost[opened];
}

/** How likely the next nest has a rare egg, in hundredths of a percent. */
export const rareRate = ({ Activity38RefreshConfig: rows }: Tables, level = 1): number =>
  (rows?.[level] ?? rows?.[1])?.rateShow ?? 0;

export const hasRare = (nest: readonly number[]): boolean => nest.some((value) => value >= RARE && !isPet(value));
