import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type DayRow, MAX_NUMBER, MIN_NUMBER, NUM_LENGTH } from './rows';

/** A password belongs to a task and a day. */
export const keyOf = (task: number, day: number): number => 100 * task + day;
export const ofKey = (key: number): { task: number; day: number } => ({ task: Math.floor(key / 100), day: key % 100 });

export const daysOf = (tables: Tables, id: number): DayRow[] =>
  records(tables.Activity30Config?.[id]).sort((a, b) => a.index - b.index);

/** Last day whose number is known. */
export const lastDrawn = (today: number, days: number): number => Math.min(today, days + 1) - 1;

// ---- passwords

/** Digits of a number, highest first. If there are too many, the first cell contains the rest. */
export function digitsOf(number: number): number[] {
  let rest = number;
  return Array.from({ length: NUM_LENGTH }, (_, i) => {
    const unit = 10 ** (NUM_LENGTH - 1 - i);
    const digit = Math.floor(rest / unit);
    rest %= unit;
    return digit;
  });
}

/** Five digits from 1 to 9. */
export const isPassword = (number: number): boolean =>
  Number.isInteger(number) && number >= MIN_NUMBER && number <= MAX_NUMBER && !digitsOf(number).includes(0);

// ---- winners

/** A password of a day, with the time of its entry. */
export interface Written {
  dbid: string;
  score: number;
  at: number;
}

/** Winners by distance to the number, then by time of entry. Each player can win once. */
export function winnersOf<One extends Written>(number: number, written: readonly One[], tiers: number): One[] {
  const far = ({ score }: Written): number => Math.abs(score - number);
  const sorted = [...written].sort((a, b) => far(a) - far(b) || a.at - b.at);
  const isFirst = (one: One, i: number): boolean =>
    sorted.findIndex(({ dbid, score }) => dbid === one.dbid && score === one.score) === i;
  return sorted.filter(isFirst).slice(0, tiers);
}

/** The tier reached by a password. All passwords without a prize are in the one after the last. */
export function tierOf(winners: readonly Omit<Written, 'at'>[], dbid: string, password: number): number {
  const place = winners.findIndex((one) => one.dbid === dbid && one.score === password);
  return 1 + (place < 0 ? winners.length : place);
}

/** Rewards by prize class. */
export const rewardsOf = ({ rewards, floorRewards }: DayRow): Record<number, Stack[]> =>
  Object.fromEntries([...rewards, floorRewards].map((items, i) => [i + 1, items]));
