/**
 * Formats a share in 1/10000 as a percentage: 1250 → "12.5%". With `digits`, the result has exactly this number of
 * decimals. `round` determines the rounding: `Math.floor` never shows more than the actual value.
 */
export function percent(share = 0, digits?: number, round: (value: number) => number = Math.round): string {
  if (digits === undefined) return `${Number((share / 100).toFixed(3))}%`;
  const unit = 10 ** digits;
  return `${(round((share * unit) / 100) / unit).toFixed(digits)}%`;
}
