/**
 * A share in ten-thousandths, as the tables have it: 1250 → "12.5%". With `digits` it has exactly so many decimals and is rounded;
 * `Math.floor` never promises more than there is.
 */
export function percent(share = 0, digits?: number, round: (value: number) => number = Math.round): string {
  if (digits === undefined) return `${Number((share / 100).toFixed(3))}%`;
  const unit = 10 ** digits;
  return `${(round((share * unit) / 100) / unit).toFixed(digits)}%`;
}
