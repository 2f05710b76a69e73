import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { CardRules } from './cards';
import { COIN, TICKET } from './consts';
import type { BySeat, MatchRecord, RoundResult } from './messages';
import type { CombinationRow, HorseRaceBase, RaceLevelRow } from './tables';

export const cardRules = (base?: HorseRaceBase, rows?: Rows<CombinationRow>): CardRules => ({
  points: (value) => (base?.cardPoints ? (base.cardPoints[value] ?? 0) : value),
  multiplier: (id) => rows?.[id]?.multiplier ?? 0,
  priority: (id) => rows?.[id]?.priority ?? 0,
});

// ---- stakes

const MULTIPLES = [1, 2, 3, 4, 5, 10];
/** Stakes available up to a maximum. */
export const multiplesUpTo = (most: number): number[] => MULTIPLES.filter((multiple) => multiple <= (most || 1));
/** The next higher stake; after the highest one, the lowest. */
export function nextMultiple(current: number, most: number): number {
  const offered = multiplesUpTo(most);
  return offered[(offered.indexOf(current) + 1) % offered.length];
}

/** Cost of a ranked race. Coins replace missing tickets. `isShort`: the player has too little of both. */
export function ticketCost(
  multi: number,
  { tickets, coins, price }: { tickets: number; coins: number; price: number },
): { cost: Stack[]; isShort: boolean } {
  const missing = Math.max(0, multi - tickets);
  const isShort = missing * price > coins;
  const replaced = isShort ? Math.floor(coins / price) : missing;
  const cost = [
    { id: TICKET, count: multi - replaced },
    { id: COIN, count: replaced * price },
  ];
  return { cost: cost.filter(({ count }) => count), isShort };
}

// ---- levels

/** Level of a score; 0 below the first one. */
export const levelOf = (rows: Rows<RaceLevelRow> | undefined, score: number): number =>
  records(rows).reduce((level, row) => (row.score <= score ? row.id : level), 0);

/** Progress of a score within its level. At the highest level both numbers are the score. */
export function progressOf(rows: Rows<RaceLevelRow> | undefined, level: number, score: number): [number, number] {
  const row = rows?.[level || 1];
  const next = rows?.[(level || 1) + 1];
  if (!row || !next) return [score, score];
  return [score - row.score, Math.max(next.score - row.score, score - row.score)];
}

/** The change of a score before cards: `scoreChange` of the level, by place from 1. */
export const baseChange = (row: RaceLevelRow | undefined, rank: number): number => row?.scoreChange[rank - 1] ?? 0;

/**
 * Points of a loss that are refunded for `count` protected stakes. Stakes with doubling cards count twice and come
 * first.
 */
export function keptScore(change: number, count: number, rate: number): number {
  const loss = Math.abs(Math.min(0, change));
  return Math.min(count, rate) * 2 * loss + Math.max(0, count - rate) * loss;
}

/**
 * Points of the last match that protection cards can restore: the number of cards, and the points. `isProtected`: the
 * VIP card has prevented the loss of the level, which is subtracted.
 */
export function recovery(
  change: number,
  { multi, rate, keep, addScore }: Pick<MatchRecord, 'multi' | 'rate' | 'keep' | 'addScore'>,
  cards: number,
): { canUseCount: number; scoreRecover: number; isProtected: boolean } {
  const loss = Math.abs(change);
  const lost = loss * (multi + rate) - keptScore(-loss, keep, rate);
  const canUseCount = Math.max(0, Math.min(multi - keep, cards));
  const doubled = Math.max(0, rate - keep);
  const recovered = Math.min(canUseCount, doubled) * 2 * loss + Math.max(0, canUseCount - doubled) * loss;
  const absorbed = Math.max(0, lost - Math.abs(addScore));
  return { canUseCount, scoreRecover: recovered - absorbed, isProtected: absorbed > 0 };
}

// ---- standings

export interface Competition {
  playerIndex: number;
  history: RoundResult[];
  /** True after the second round. */
  hasPrev: boolean;
  totalScore: number;
  totalTime: number;
  prevScore: number;
  prevTime: number;
  totalRank: number;
  prevRank: number;
}

const sumOf = (results: readonly RoundResult[], field: 'score' | 'time'): number =>
  results.reduce((sum, result) => sum + (result[field] ?? 0), 0);

export const competitionOf = (results: BySeat<RoundResult[]> | null | undefined): Competition[] =>
  Object.entries(results ?? {}).map(([seat, history]) => {
    const before = history.slice(0, -1);
    return {
      playerIndex: Number(seat),
      history,
      hasPrev: history.length > 1,
      totalScore: sumOf(history, 'score'),
      totalTime: sumOf(history, 'time'),
      prevScore: sumOf(before, 'score'),
      prevTime: sumOf(before, 'time'),
      totalRank: 0,
      prevRank: 0,
    };
  });

const sortBy = (list: Competition[], score: 'totalScore' | 'prevScore', time: 'totalTime' | 'prevTime') =>
  list.sort(
    (a, b) =>
      Number(b.hasPrev) - Number(a.hasPrev) ||
      b[score] - a[score] ||
      a[time] - b[time] ||
      a.playerIndex - b.playerIndex,
  );
export const sortCompetition = (list: Competition[]): Competition[] => sortBy(list, 'totalScore', 'totalTime');
export const sortCompetitionBefore = (list: Competition[]): Competition[] => sortBy(list, 'prevScore', 'prevTime');

/** All players sorted by their current place, with their places before the last round. */
export function standings(results: BySeat<RoundResult[]> | null | undefined): Competition[] {
  const list = sortCompetition(competitionOf(results));
  for (const [i, entry] of list.entries()) entry.totalRank = entry.prevRank = i + 1;
  if (list.some(({ hasPrev }) => hasPrev))
    for (const [i, entry] of sortCompetitionBefore([...list]).entries()) entry.prevRank = i + 1;
  return list;
}

/** Formats a duration as `05"67`: seconds and hundredths. */
export function formatTime(ms: number): string {
  const twoDigits = (value: number): string => `${Math.floor(value)}`.padStart(2, '0');
  return `${twoDigits(ms / 1000)}"${twoDigits((ms % 1000) / 10)}`;
}
