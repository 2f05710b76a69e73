import { type Rows, records as rowsOf, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const KITES = 26;
/** The item that stands for the points of the event. They lie in its score, not in the bag. */
export const WIND = 109;

/** What the server is asked for. */
export enum Step {
  /** All that the wind has reached. */
  Claim = 0,
  Exchange = 1,
}

export interface KitesRow {
  /** So often the track can be gone through. */
  turns: number;
  /** So many points count on one day. */
  scoreMax: number;
  banner?: string;
  /** The picture of all layers, or one for each. */
  icon?: string;
  layerIcons?: string[];
}

export interface TrackRow {
  score: number;
  rewards: Stack[];
}

export interface ExchangeRow {
  /** Its layer, from 1. */
  index: number;
  /** Its own number. */
  sort: number;
  cost: Stack;
  rewards: Stack[];
  /** What comes besides with the first exchange of the layer. */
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
      /** What a task brings. */
      Activity26ScoreConfig: Rows<Rows<{ score: number }>>;
      Activity26Config: Rows<Rows<ExchangeRow>>;
    };
  }
}

/** How far the player is. The records count how often he got what lies at a score, and under −`sort` what he has exchanged. */
interface Progress {
  score: number;
  records: Readonly<Record<number, number>>;
}

/** The track as it is in this turn. After the last one it stays full. */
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

/** An exchange opens the layer above it. */
export function openLayer(rows: readonly ExchangeRow[], progress: Pick<Progress, 'records'>): number {
  const top = Math.max(1, ...rows.map(({ index }) => index));
  const reached = Math.max(0, ...rows.filter(isTouched(progress)).map(({ index }) => index));
  return Math.min(reached + 1, top);
}

/** What the first exchange in a layer brings besides; nothing when it was made. */
export function layerBonus(rows: readonly ExchangeRow[], layer: number, progress: Pick<Progress, 'records'>): Stack[] {
  const own = rows.filter(({ index }) => index === layer);
  return own.some(isTouched(progress))
    ? []
    : (own.find(({ extraRewards }) => extraRewards?.length)?.extraRewards ?? []);
}
