import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type LevelRow, LevelType } from './rows';

const WOODS = 7;

/** How far the player is: levels that he has passed, and the targets of this one that he has hit. */
export interface Board {
  passed: number;
  hits: readonly number[];
}

/** A throw that counts, and the board on which it fell. */
export interface Hit extends Board {
  slot: number;
  /** It struck the one behind the targets, so that all others fall too. */
  isBoss: boolean;
}

export const levelsOf = (tables: Tables, id: number): LevelRow[] =>
  records(tables.Activity27RewardConfig?.[id]?.[1]).sort((a, b) => a.index - b.index);

/** After the last level comes the first one again. */
export const levelAt = (levels: readonly LevelRow[], passed: number): LevelRow | undefined =>
  levels[passed % levels.length];

/** The targets that still stand. */
export const standing = (type: LevelType, hits: readonly number[]): number[] =>
  Array.from({ length: type === LevelType.Great ? 1 : WOODS }, (_, slot) => slot).filter(
    (slot) => !hits.includes(slot),
  );

/** The others that fall with a throw. */
export const falling = (type: LevelType, { slot, hits, isBoss }: Hit): number[] =>
  isBoss ? standing(type, hits).filter((other) => other !== slot) : [];

/** What a throw leaves behind. With the last target, and with the boss, the next level begins. */
export function after(type: LevelType, hit: Hit): Board {
  const hits = [...hit.hits, hit.slot];
  return hit.isBoss || !standing(type, hits).length
    ? { passed: hit.passed + 1, hits: [] }
    : { passed: hit.passed, hits };
}

/** Levels that are shown together: the rewards of the last one first, then those of the first. */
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

// ---- where a knife lands

export interface Spot {
  x: number;
  y: number;
}

/** Whether a point lies on a round target; both count from its middle. Beside it there is only air. */
export const isOn = ({ x, y }: Spot, radius: number): boolean => x * x + y * y <= radius * radius;

/** The same point as the turning target sees it: there the knife sticks, and turns with it. */
export function onTurning({ x, y }: Spot, degrees: number): Spot {
  const angle = (-degrees * Math.PI) / 180;
  return { x: x * Math.cos(angle) - y * Math.sin(angle), y: x * Math.sin(angle) + y * Math.cos(angle) };
}

// ---- the pool

const ODDS = 100;

/** The chance of a throw to win the pool is the first number of the second: a full one goes with one throw of a hundred. */
export const poolOdds = (pool: number, most: number): [number, number] => [Math.ceil(pool / ODDS), most];

/** Which picture shows it: from a handful to a heap. */
export const poolSize = (pool: number, most: number): number => Math.min(3, 1 + Math.floor((3 * pool) / most));
