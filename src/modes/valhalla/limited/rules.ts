import { type Rows, records, type Tables } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

export const LIMITED = 22;
/** The item needed for a draw: a folded boat. */
export const BOAT = 91;

/** Server request codes of the event. */
export enum Step {
  Draw = 0,
  /** Parameter: the score. */
  Claim = 1,
  /** Selects the chosen hero. */
  Choose = 2,
}

export enum Times {
  Once = 0,
  Many = 1,
}
export const DRAWS: Record<Times, number> = { [Times.Once]: 1, [Times.Many]: 10 };

/** Key of the counter of draws since the chosen hero last appeared. */
export const WAITED = 2;

/** Rewards with the same probability, in 1/10000. The first rank contains the chosen hero. */
export interface RankRow {
  name: number;
  weight: number;
  rewards: Stack[];
}

export interface DrawRow {
  /** Number of free draws of each kind. */
  frees: [once: number, many: number];
  cost?: Stack[];
  /** Alternative price if the normal one cannot be paid. */
  rewards: { cost: Stack }[];
  selectRewards: Stack[];
  showItem: Stack[];
  ranks?: RankRow[];
  /** Number of draws after which the chosen hero is guaranteed. */
  sure?: number;
  finds?: { id: number; rate: number }[];
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/limited': { Activity22Config: Rows<DrawRow> };
  }
}

export const drawRow = (tables: Tables, id: number): DrawRow | undefined => tables.Activity22Config?.[id];

/** Price of a draw; undefined while it is free. `isShown` always returns the price in boats. */
export function costOf(
  row: DrawRow,
  made: Readonly<Record<number, number>>,
  times: Times,
  held: (id: number) => number,
  isShown = false,
): Stack | undefined {
  if (row.frees[times] > (made[times] ?? 0)) return undefined;
  const boats = row.cost?.[times];
  return boats && (isShown || held(boats.id) >= boats.count) ? boats : row.rewards[times].cost;
}

/** Draws left until the chosen hero is guaranteed; infinite if he never is. */
export const untilSure = ({ sure = Number.POSITIVE_INFINITY }: DrawRow, waited: number): number =>
  Math.max(1, sure - waited);

/** Ranks with the chosen hero in the first one. */
export const ranksFor = ({ ranks = [], selectRewards }: DrawRow, chosen: number): RankRow[] =>
  ranks.map((rank, i) => (i ? rank : { ...rank, rewards: selectRewards.slice(chosen, chosen + 1) }));

/** The score required for the next main reward: the end of the first round, then that of each following one. */
export function keyScore(tables: Tables, id: number, score: number): number {
  const { 1: once, 2: again } = tables.ActivityScoreConfig?.[id] ?? {};
  const [first, round] = [once, again].map((rows) => Math.max(0, ...records(rows).map((row) => row.score)));
  return score < first || !round ? first : first + round * Math.ceil((score - first + 1) / round);
}
