import { type Rows, records, type Tables } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

export const LIMITED = 22;
/** The folded boats that a draw takes. */
export const BOAT = 91;

/** The modules of the server. */
export enum Step {
  Draw = 0,
  /** With the score of a mark. */
  Claim = 1,
  /** Whom the player hopes for. */
  Choose = 2,
}

export enum Times {
  Once = 0,
  Many = 1,
}
export const DRAWS: Record<Times, number> = { [Times.Once]: 1, [Times.Many]: 10 };

/** Where the draws are counted that the chosen one has let the player wait. */
export const WAITED = 2;

/** What can come with the same likelihood, in ten-thousandths. The first rank brings whom the player has chosen. */
export interface RankRow {
  name: number;
  weight: number;
  rewards: Stack[];
}

export interface DrawRow {
  /** How many draws of each kind cost nothing. */
  frees: [once: number, many: number];
  cost?: Stack[];
  /** What is paid in place of the cost where that is short. */
  rewards: { cost: Stack }[];
  selectRewards: Stack[];
  showItem: Stack[];
  ranks: RankRow[];
  /** At the latest with this draw the chosen one comes. */
  sure: number;
  finds?: { id: number; rate: number }[];
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/limited': { Activity22Config: Rows<DrawRow> };
  }
}

export const drawRow = (tables: Tables, id: number): DrawRow | undefined => tables.Activity22Config?.[id];

/** What a draw costs: nothing while one is free. What is shown is the price in boats, also when there are none. */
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

/** So many from now, at the latest, the chosen one comes. */
export const untilSure = ({ sure }: DrawRow, waited: number): number => Math.max(1, sure - waited);

/** The ranks with whom the player has chosen in the first of them. */
export const ranksFor = ({ ranks, selectRewards }: DrawRow, chosen: number): RankRow[] =>
  ranks.map((rank, i) => (i ? rank : { ...rank, rewards: selectRewards.slice(chosen, chosen + 1) }));

/** The score that the next great mark needs: the end of the first round, then that of each later one. */
export function keyScore(tables: Tables, id: number, score: number): number {
  const { 1: once, 2: again } = tables.ActivityScoreConfig?.[id] ?? {};
  const [first, round] = [once, again].map((rows) => Math.max(0, ...records(rows).map((row) => row.score)));
  return score < first || !round ? first : first + round * Math.ceil((score - first + 1) / round);
}
