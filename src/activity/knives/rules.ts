import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type LevelRow, LevelType } from './rows';

const WOODS = 7;

/** The player's progress: completed levels, and targets hit in the current one. */
export interface Board {
  passed: number;
  hits: readonly number[];
}

/** A valid throw, with the state of the board before it. */
export interface Hit extends Board {
  slot: number;
  /** The robber was hidden behind the hit target, so all others fall too. */
  isBoss: boolean;
}

export const levelsOf = (tables: Tables, id: number): LevelRow[] =>
  records(tables.Activity27RewardConfig?.[id]?.[1]).sort((a, b) => a.index - b.index);

/** Row of the current level. After the last one, the levels repeat. */
export const levelAt = (levels: readonly LevelRow[], passed: number): LevelRow | undefined =>
  levels[passed % levels.length];

/** Indices of the remaining targets. */
export const standing = (type: LevelType, hits: readonly number[]): number[] =>
  Array.from({ length: type === LevelType.Great ? 1 : WOODS }, (_, slot) => slot).filter(
    (slot) => !hits.includes(slot),
  );

/** The other targets that fall with a throw. */
export const falling = (type: LevelType, { slot, hits, isBoss }: Hit): number[] =>
  isBoss ? standing(type, hits).filter((other) => other !== slot) : [];

/** The board after a hit. */
export function after(type: LevelType, hit: Hit): Board {
  const hits = [...hit.hits, hit.slot];
  return hit.isBoss || !standing(type, hits).length
    ? { passed: hit.passed + 1, hits: [] }
    : { passed: hit.passed, hits };
}

/** Levels shown together in the preview. The rewards of the last one come first. */
export interface Block {
  startLv: number;
  endLv: number;
  rewards: Stack[];
}

export function blocksOf(levels: readonly LevelRow[], size: number): Block[] {
  return Array.from({ length: Math.ceil(levels.length / size) }, (_, i) => {
    const block = levels.slice(i * size, (i + 1) * size);
    const [first, last] = [block[0], block[block.length - 1]];
    const rewards = first === last ? [...first.rewards] : [...last.rewards, ...[...first.rewards].reverse()];
    return { startLv: first.index, endLv: last.index, rewards };
  });
}

// ---- point of impact

export interface Spot {
  x: number;
  y: number;
}

/** Whether a point relative to the centre is on a round target. */
export const isOn = ({ x, y }: Spot, radius: number): boolean => x * x + y * y <= radius * radius;

/** Converts a point to the coordinates of the rotating target. */
export function onTurning({ x, y }: Spot, degrees: number): Spot {
  const angle = (-degrees * Math.PI) / 180;
  return { x: x * Math.cos(angle) - y * Math.sin(angle), y: x * Math.sin(angle) + y * Math.cos(angle) };
}

// ---- prize pool

const ODDS = 100;

/** The chance of a throw to win the pool: the first number out of the second. A full pool is won by one throw in a hundred. */
export const poolOdds = (pool: number, most: number): [number, number] => [Math.ceil(pool / ODDS), most];

/** Picture of the pool, from 1 (small) to 3. */
export const poolSize = (pool: number, most: number): number => Math.min(3, 1 + Math.floor((3 * pool) / most));
