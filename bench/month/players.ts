/** Duration of a visit in minutes. */
export const MINUTES = 10;

/** Kinds of players: the interval in days between two days of play, and the hours of their visits. The first visit starts at 10 o'clock. */
export const players: Record<string, { every: number; hours: number[] }> = {
  daily: { every: 1, hours: [10, 20] },
  casual: { every: 2, hours: [10] },
};
