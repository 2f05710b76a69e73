import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { ScoreRow } from '../base/tables';
import { type Rank, ranksOf } from '../suitDraw/rules';
import type { BeastRow, DailyRow, FestivalRow, TaskRow } from './rows';

// ---- daily points

/** Whether a daily reward is claimed. Claimed rewards are bits, starting with the first one that is set. */
export const isDailyTaken = (marks: number, id: number): boolean => marks.toString(2)[id - 1] === '1';
export const marksFor = (taken: number): number => 2 ** taken - 1;

export const dailyRows = (tables: Tables, id: number): DailyRow[] =>
  records(tables.Activity43TaskRewardConfig?.[id]).sort((a, b) => a.id - b.id);
export const taskRows = (tables: Tables, id: number): TaskRow[] => records(tables.Activity43TaskConfig?.[id]);

// ---- draws

/** The ranks with the remaining rewards. All rewards of a rank have the same probability. */
export const ranksLeft = (row: FestivalRow, won: number): Rank[] =>
  ranksOf(row).map((rank) => ({ ...rank, rewards: rank.rewards.filter(({ limit = 0 }) => limit <= 0 || won < limit) }));

/** Number of cells around the drum, and the two that represent grand prizes. */
export const CELLS = 14;
export const GREAT_CELLS = [6, 13];
export const cellOf = (slot: number): number => slot + Math.floor(slot / 6);

export interface Landing {
  /** The cell of each reward. */
  cells: number[];
  /** Cell where the light stops. */
  stop: number;
  great: Stack[];
}

/** Cells of a draw's rewards. Rewards without a cell are grand prizes, and the light stops at their cell. */
export function landingOf(rewards: readonly Stack[], pool: readonly Stack[], random = Math.random): Landing {
  const great: Stack[] = [];
  let stop = -1;
  const cells = rewards.map((reward) => {
    const slot = pool.findLastIndex(({ id, count }) => id === reward.id && count === reward.count);
    if (slot >= 0) return cellOf(slot);
    great.push(reward);
    stop = GREAT_CELLS[Math.floor(random() * GREAT_CELLS.length)];
    return stop;
  });
  return { cells, stop: stop < 0 ? (cells.at(-1) ?? -1) : stop, great };
}

/** Reward for a number of draws: one-time rewards first, then repeating ones at equal distances. */
export function boxAt(tables: Tables, id: number, score: number): ScoreRow | undefined {
  const { 1: first = {}, 2: later = {} } = tables.ActivityScoreConfig?.[id] ?? {};
  const [once, again] = [Object.values(first), Object.values(later)];
  const last = once.at(-1)?.score ?? 0;
  const nth = (score - last) / (again[0]?.score || Number.POSITIVE_INFINITY);
  const repeated = nth > 0 && Number.isInteger(nth) ? again[(nth - 1) % again.length] : undefined;
  return once.find((row) => row.score === score) ?? repeated;
}

/** The scores of all rewards up to the given one. */
export function boxesUpTo(tables: Tables, id: number, score: number): number[] {
  return Array.from({ length: Math.max(0, score) }, (_, i) => i + 1).filter((at) => boxAt(tables, id, at));
}

// ---- the beast

export const beastAt = (tables: Tables, id: number, level: number): BeastRow | undefined => {
  const { indexMax = 1 } = tables.Activity44Config?.[id] ?? {};
  return tables.Activity44MonsterConfig?.[id]?.[Math.min(level, indexMax)];
};

/** Damage of a firecracker. Sometimes it is a critical hit. */
const [LEAST, SPREAD, NOSE, TIMES] = [8, 5, 0.1, 3];
export const bang = (random: () => number): number =>
  (LEAST + Math.floor(random() * SPREAD)) * (random() < NOSE ? TIMES : 1);
