export const DAY = 86_400_000;
/** Days begin at midnight in UTC+8, wherever player and server are. */
const ZONE = 8 * 3_600_000;

export const dayOf = (ms: number): number => Math.floor((ms + ZONE) / DAY);

export const startOfDay = (ms: number): number => dayOf(ms) * DAY - ZONE;

/** The day of an activity, from 1, after the clock that all players share. */
export const dayOfEvent = (start: number, now: number): number => dayOf(now) - dayOf(start) + 1;
