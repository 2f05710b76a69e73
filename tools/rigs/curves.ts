import type { Key } from './skeletonFile';

/** The time between two samples, in seconds. */
export const STEP = 1 / 60;

const slope = (samples: readonly number[], from: number): number => (samples[from + 1] - samples[from]) / STEP;

/** Interpolates between two keyframes with the slopes of the samples. */
function between(samples: readonly number[], from: number, to: number, at: number): number {
  const length = (to - from) * STEP;
  const t = (at - from) / (to - from);
  const [t2, t3] = [t * t, t * t * t];
  return (
    (2 * t3 - 3 * t2 + 1) * samples[from] +
    (t3 - 2 * t2 + t) * length * slope(samples, from) +
    (3 * t2 - 2 * t3) * samples[to] +
    (t3 - t2) * length * slope(samples, to - 1)
  );
}

const straight = (samples: readonly number[], from: number, to: number, at: number): number =>
  samples[from] + ((samples[to] - samples[from]) * (at - from)) / (to - from);

/** Returns the sample with the largest deviation from a curve, if it is above the tolerance. */
function worst(
  samples: readonly number[],
  from: number,
  to: number,
  tolerance: number,
  curve: typeof between,
): number | undefined {
  let at: number | undefined;
  let most = tolerance;
  for (let i = from + 1; i < to; i++) {
    const error = Math.abs(curve(samples, from, to, i) - samples[i]);
    if (error > most) {
      most = error;
      at = i;
    }
  }
  return at;
}

/** Rounds to binary fractions. They have few significant bits, which halves the compressed file size. */
const grid = (value: number, parts: number): number => Math.round(value * parts) / parts;
export const timeOf = (seconds: number): number => grid(seconds, 1024);

/** Returns the smallest number of keyframes that reproduces the samples within the tolerance, or none if all values are equal to `rest`. */
export function fitKeys(samples: readonly number[], tolerance: number, rest: number): Key[] {
  if (samples.every((value) => Math.abs(value - rest) < tolerance / 4)) return [];
  const keys: Key[] = [];
  const fine = tolerance < 0.1 ? 1024 : 32;
  const trace = (from: number, to: number): void => {
    const time = timeOf(from * STEP);
    const value = grid(samples[from], fine);
    if (worst(samples, from, to, tolerance / 2, straight) === undefined) {
      keys.push({ time, value });
      return;
    }
    const split = worst(samples, from, to, tolerance, between);
    if (split !== undefined) {
      trace(from, split);
      trace(split, to);
      return;
    }
    const third = ((to - from) * STEP) / 3;
    const leave = samples[from] + third * slope(samples, from);
    const arrive = samples[to] - third * slope(samples, to - 1);
    keys.push({
      time,
      value,
      curve: [timeOf(from * STEP + third), grid(leave, fine), timeOf(to * STEP - third), grid(arrive, fine)],
    });
  };
  const last = samples.length - 1;
  trace(0, last);
  keys.push({ time: timeOf(last * STEP), value: grid(samples[last], fine) });
  return keys;
}
