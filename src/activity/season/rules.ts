import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Chances, DrawRow, GiftRow, HighPrizeRow, PrizeRow } from './rows';

const DAY = 86_400_000;
const ALL = 10_000;

/** Log entry of one draw or ten at once. */
export interface DrawLog {
  /** In ms. */
  time: number;
  /** The number of petals in this draw; −1 for a reward chosen at the wheel. */
  count: number;
  rewards: number[];
}

export interface DrawExtra {
  drawLogs: DrawLog[];
}

// ---- draws

export type Prize = PrizeRow & { id: number };

/** Possible rewards of a quality. */
export const prizesOf = (tables: Tables, activity: number, quality: number): Prize[] =>
  Object.entries(tables.Activity46BaseRewardConfig?.[activity]?.[quality] ?? {}).map(([id, row]) => ({
    ...row!,
    id: Number(id),
  }));

/** All rewards of a quality on the wheel. */
export function highPrizesOf(tables: Tables, activity: number, quality: number): HighPrizeRow[] {
  const rows = tables.Activity46HighRewardConfig?.[activity];
  const { rewardIds = [] } = tables.Activity46SelectConfig?.[activity]?.[quality]?.[2] ?? {};
  return rewardIds.flatMap((id) => rows?.[id] ?? []);
}

/** Representative reward of a quality. */
export function featuredOf(tables: Tables, activity: number, quality: number): Stack | undefined {
  const [id = 0] = tables.Activity46SelectConfig?.[activity]?.[quality]?.[1]?.rewardIds ?? [];
  return tables.Activity46HighRewardConfig?.[activity]?.[id]?.reward;
}

/** Converts weights to shares of 10,000. The last one contains the rounding error, so that the sum is exact. */
export function sharesOf(rows: readonly { weight: number }[]): number[] {
  const total = rows.reduce((sum, { weight }) => sum + weight, 0);
  const shares = rows.slice(0, -1).map(({ weight }) => Math.round((weight / total) * ALL));
  return rows.length ? [...shares, ALL - shares.reduce((sum, share) => sum + share, 0)] : [];
}

export const qualitiesOf = (chances: Chances): [quality: number, percent: number][] =>
  Object.entries(chances).map(([quality, percent]) => [Number(quality), percent]);

/** The draws until the wheel turns. */
export const drawsLeft = (
  { baseCount, timePuzzleNeed }: Pick<DrawRow, 'baseCount' | 'timePuzzleNeed'>,
  counted: number,
  petals: number,
): number => (petals >= timePuzzleNeed ? 0 : (timePuzzleNeed - petals) * baseCount - counted);

// ---- the wheel

const TURN = 360;
/** Minimum angle in degrees between the pointer and the start of a sector. */
const MARGIN = 7;

/**
 * Final rotation of the wheel in degrees, so that the pointer is in the sector of a quality. `chance` from 0 to 1 selects the position
 * within it.
 */
export function restOf(chances: Chances, quality: number, chance: number): number {
  let before = 0;
  for (const [other, percent] of qualitiesOf(chances)) if (other < quality) before += (percent * TURN) / 100;
  const width = ((chances[quality] ?? 0) * TURN) / 100;
  const end = 270 - before > 0 ? 270 - before : 270 - before + TURN;
  // Narrow sectors have no space for the full margin.
  const last = end - Math.min(MARGIN, width / 2);
  return Math.max(end - width, Math.floor(end - width + chance * (last - end + width)));
}

// ---- the days

/** The first 24 hours are day 1. */
export const dayAt = (start: number, now: number): number => Math.ceil((now - start) / DAY);

// ---- the shop

/** The shop entries, grouped by the amount that must have been spent before, the lowest first. */
export function layersOf(tables: Tables, activity: number): { from: number; shopIds: number[] }[] {
  const rows: GiftRow[] = records(tables.Activity48GiftConfig?.[activity]);
  const steps = [...new Set(rows.map(({ count }) => count))].sort((a, b) => a - b);
  return steps.map((from) => ({
    from,
    shopIds: rows.filter(({ count }) => count === from).map(({ shop }) => shop),
  }));
}
