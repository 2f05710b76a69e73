import type { Schedule } from '../../src/activity/base/tables';
import { DAY, startOfDay } from '../core/days';

/** Start and end of one run of an activity, in ms. */
export interface Turn {
  start: number;
  end: number;
}

const ALWAYS: Turn = { start: 0, end: 8.64e15 };

/** Time after the end in which the player can still spend his points. */
export const GRACE = DAY;

/** The current run of an activity, or the last one. The days are counted from the opening of the world. */
export function turnOf(schedule: Schedule | undefined, openedAt: number, now: number): Turn | undefined {
  if (!schedule) return ALWAYS;
  const { from, days, pause } = schedule;
  const first = startOfDay(openedAt) + (from - 1) * DAY;
  if (now < first) return undefined;
  const round = pause === undefined ? 0 : Math.floor((now - first) / ((days + pause) * DAY));
  const start = first + round * (days + (pause ?? 0)) * DAY;
  const end = start + days * DAY;
  return now < end + GRACE ? { start, end } : undefined;
}
