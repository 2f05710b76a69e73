import { MathEx } from '../random/MathUtils';

const row = (StackExp: number, Random: number) => ({ StackExp, Random });

/** Number of pictures and spread of the flight time, by the number of digits of the amount. */
export const numConfig = [
  row(4, 0.278),
  row(4, 0.278),
  row(6, 0.342),
  row(7, 0.47),
  row(10, 0.662),
  row(13, 0.854),
  row(17, 1.11),
  row(22, 1.43),
  row(27, 1.55),
  row(32, 1.59),
  row(37, 1.718),
  row(42, 1.814),
  row(47, 1.95),
  row(52, 2.15),
  row(57, 2.35),
  row(62, 2.55),
];

export const getResourceNumData = (amount: number): { StackExp: number; Random: number } =>
  numConfig[Math.min(15, Math.floor(Math.log10(Math.max(amount, 10))))];

/** Splits an amount into whole numbers of about equal size. */
export function getAverageFloatNums(amount: number, stack: number): number[] {
  const base = Math.floor(amount / stack);
  const jitter = Math.floor(0.2 * base);
  let rest = amount;
  const pieces = Array.from({ length: stack }, () => {
    const piece = base + (jitter ? MathEx.random(2 * jitter) - jitter : 0);
    rest -= piece;
    return piece;
  });
  if (rest > 0) pieces.push(rest);
  return pieces;
}
