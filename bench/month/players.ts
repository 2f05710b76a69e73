/** Duration of a visit in minutes. */
export const MINUTES = 10;

/** How often somebody plays: each how many days, and the hours of his visits. The first one starts at 10 o'clock. */
export const players: Record<string, { every: number; hours: number[] }> = {
  daily: { every: 1, hours: [10, 20] },
  casual: { every: 2, hours: [10] },
};
