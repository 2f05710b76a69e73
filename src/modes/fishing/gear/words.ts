const SHARE = 2;
const PERCENT = 100;

/** Text of a fishing attribute. A percentage of 250 is "2.5%", or "2.50%" with two decimals. */
export const shareText = (type: number | undefined, value: number, decimals?: number): string =>
  type === SHARE ? `${decimals === undefined ? value / PERCENT : (value / PERCENT).toFixed(decimals)}%` : String(value);
