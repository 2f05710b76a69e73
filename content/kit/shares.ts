/** Rounds a share of 1 to a tenth of a percent, so that `percent` can state it exactly. */
export const share = (value: number): number => Math.round(value * 1000) / 1000;

/** A share of 1 in percent, with at most two decimals. */
export const percent = (value = 0): string => `${Math.round(value * 10_000) / 100}%`;
