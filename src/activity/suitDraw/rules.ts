import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { BoxRow, PoolItem, PoolRow } from './rows';

/** Offsets of a pool's values: the number of draws, and the wished outfit. */
const [SCORE, WISH] = [3, 4];

/** Pools share the counters and marks of their activity. Scores stay below 1000. */
export const keyOf = (pool: number, value: number): number => 1000 * pool + value;
export const scoreKey = (pool: number): number => keyOf(pool, SCORE);

export const wishKey = (pool: number): number => keyOf(pool, WISH);

export const poolsOf = (tables: Tables, id: number): PoolRow[] => records(tables.Activity40Config?.[id]);
export const poolOf = (tables: Tables, id: number, type: number): PoolRow | undefined =>
  tables.Activity40Config?.[id]?.[type];
export const boxesOf = (tables: Tables, id: number, type: number): BoxRow[] =>
  records(tables.Activity40ScoreConfig?.[id]?.[type]).sort((a, b) => a.score - b.score);

/** A rank of a pool with its probability and rewards, which all have the same probability. */
export interface Rank {
  rank: number;
  weight: number;
  rewards: PoolItem[];
}

export const ranksOf = ({ rewardShow, weightShow }: Pick<PoolRow, 'rewardShow' | 'weightShow'>): Rank[] =>
  Object.entries(rewardShow).map(([rank, rewards = []]) => ({
    rank: Number(rank),
    weight: weightShow[Number(rank)] ?? 0,
    rewards,
  }));

/** The outfits that a player can wish for: the best rank. */
export const wishesOf = ({ rewardShow }: Pick<PoolRow, 'rewardShow'>): number[] =>
  (rewardShow[1] ?? []).map(({ id }) => id);

/** Replacements for cards that the player already owned or drew twice. */
export function convertedAt(
  rewards: readonly Stack[],
  isWearable: (id: number) => boolean,
  isOwned: (id: number) => boolean,
): number[] {
  const isAgain = (id: number, i: number): boolean => rewards.findIndex((one) => one.id === id) < i;
  return rewards.flatMap(({ id }, i) => (isWearable(id) && (isOwned(id) || isAgain(id, i)) ? [i] : []));
}
