import { type Rows, records as rowsOf, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const KITES = 26;
/** Item that represents the points. They are stored in `score`, not in the bag. */
export const WIND = 109;

/** Request codes. */
export enum Step {
  /** Claims all reached rewards. */
  Claim = 0,
  Exchange = 1,
}

export interface KitesRow {
  /** Number of rounds through the track. */
  turns: number;
  /** Maximum points per day. */
  scoreMax: number;
  banner?: string;
  /** One picture for all layers, or a picture for each. */
  icon?: string;
  layerIcons?: string[];
}

export interface TrackRow {
  score: number;
  rewards: Stack[];
}

export interface ExchangeRow {
  /** Layer, starting with 1. */
  index: number;
  /** Id of the row. */
  sort: number;
  cost: Stack;
  rewards: Stack[];
  /** Additional reward of the first exchange in the layer. */
  extraRewards?: Stack[];
  limit: number;
  limitType: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** All by activity. */
    'activity/kites': {
      Activity26TypeConfig: Rows<KitesRow>;
      Activity26RewardConfig: Rows<Rows<TrackRow>>;
      /** Points per task. */
      Activity26ScoreConfig: Rows<Rows<{ score: number }>>;
      Activity26Config: Rows<Rows<ExchangeRow>>;
    };
  }
}

/** The player's progress. `records`: by score, the number of claims; by −`sort`, the number of exchanges. */
interface Progress {
  score: number;
  records: Readonly<Record<number, number>>;
}

/** The current round of the progress bar. After the last one it stays full. */
export function trackOf(tables: Tables, id: number, { score, records }: Progress) {
  const rows = rowsOf(tables.Activity26RewardConfig?.[id]);
  const length = rows.at(-1)?.score ?? 0;
  const turns = tables.Activity26TypeConfig?.[id]?.turns ?? 1;
  const done = records[length] ?? 0;
  const turn = Math.min(done + 1, turns);
  const points = score - done * length + (done >= turns ? length : 0);
  const steps = rows.map((row) => ({ ...row, isReceive: (records[row.score] ?? 0) >= turn }));
  return { turn, turns, length, points, steps, due: steps.filter((one) => one.score <= points && !one.isReceive) };
}

export const exchangesOf = (tables: Tables, id: number): ExchangeRow[] => rowsOf(tables.Activity26Config?.[id]);

const isTouched =
  ({ records }: Pick<Progress, 'records'>) =>
  ({ sort }: ExchangeRow): boolean =>
    (records[-sort] ?? 0) > 0;

/** The highest unlocked layer. A purchase unlocks the layer above. */
export function openLayer(rows: readonly ExchangeRow[], progress: Pick<Progress, 'records'>): number {
  const top = Math.max(1, ...rows.map(({ index }) => index));
  const reached = Math.max(0, ...rows.filter(isTouched(progress)).map(({ index }) => index));
  return Math.min(reached + 1, top);
}

/** Additional reward of the first exchange in a layer; empty if it was already made. */
export function layerBonus(rows: readonly ExchangeRow[], layer: number, progress: Pick<Progress, 'records'>): Stack[] {
  const own = rows.filter(({ index }) => index === layer);
  return own.some(isTouched(progress))
    ? []
    : (own.find(({ extraRewards }) => extraRewards?.length)?.extraRewards ?? []);
}
