export const DAY = 86_400_000;
/** Days begin at midnight in UTC+8 for both client and server. */
const ZONE = 8 * 3_600_000;

export const dayOf = (ms: number): number => Math.floor((ms + ZONE) / DAY);

export const startOfDay = (ms: number): number => dayOf(ms) * DAY - ZONE;

/** Day of an activity, starting with 1. `start` and `now` are server times. */
export const dayOfEvent = (start: number, now: number): number => dayOf(now) - dayOf(start) + 1;
