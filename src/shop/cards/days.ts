const DAY = 86_400_000;
/** Days begin at midnight in UTC+8. */
const ZONE = 8 * 3_600_000;
const MOST = 30;

const dayOf = (ms: number): number => Math.floor((ms + ZONE) / DAY);

/** Days since the player's start whose rewards he gets when he buys the lifetime card. */
export const storedDays = (created: number, now: number): number =>
  Math.max(0, Math.min(MOST, dayOf(now) - dayOf(created)));
