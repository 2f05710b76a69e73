/** Text of a maximum. Tables without a maximum allow any number. */
export const limitText = (most: number): string => (Number.isFinite(most) ? String(most) : '∞');
