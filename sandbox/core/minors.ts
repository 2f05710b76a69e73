import { DAY, startOfDay } from './days';
import type { Account } from './records';

const ADULT = 18;
const [HOUR, MINUTE] = [3_600_000, 60_000];
/** Minors may play only on Fridays, Saturdays and Sundays. */
const OPEN_DAYS = [5, 6, 0];

/** Age in years; 0 if the identity is not verified. */
export function ageOf({ born }: Account, now: number): number {
  if (!born) return 0;
  const today = new Date(startOfDay(now) + DAY / 2).toISOString().slice(0, 10);
  const years = Number(today.slice(0, 4)) - Number(born.slice(0, 4));
  return today.slice(5) < born.slice(5) ? years - 1 : years;
}

/** The hours in which the account may play today. */
export function playTime(account: Account, now: number): { canPlayToday: boolean; begin: number; end: number } {
  const midnight = startOfDay(now);
  if (ageOf(account, now) >= ADULT) return { canPlayToday: true, begin: midnight, end: midnight + DAY };
  const canPlayToday = OPEN_DAYS.includes(new Date(midnight + DAY / 2).getUTCDay());
  return { canPlayToday, begin: midnight + 20 * HOUR, end: midnight + 21 * HOUR };
}

/** Whether the account may play now. Known minors have limited hours; accounts without an identity check have none. */
export function mayPlay(account: Account, now: number): boolean {
  if (!account.born) return true;
  const { canPlayToday, begin, end } = playTime(account, now);
  return canPlayToday && now >= begin && now <= end;
}

/** Whether a connected minor must leave. Clients with a notice of their own show it in the first minute after the permitted hour. */
export const mustLeave = (account: Account, now: number): boolean =>
  !mayPlay(account, now) && !mayPlay(account, now - MINUTE);
