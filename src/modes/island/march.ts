import type { MoveInfo } from './messages';

/** How long a march takes, in s. `path` begins with the cell where it starts. */
export const marchTime = (path: readonly number[], moveTime: number): number => Math.max(0, path.length - 1) * moveTime;

/** The part of a march that is done, from 0 to 1. */
export function marchedPart({ departureTime, arriveTime, useTimes = [] }: MoveInfo, now: number): number {
  if (arriveTime <= now) return 1;
  // Each hastening doubles the speed, so its time counts twice as much.
  const steps = [departureTime, ...useTimes];
  let [done, total] = [0, 0];
  steps.forEach((start, i) => {
    const speed = 2 ** i;
    const isLast = i === steps.length - 1;
    total += ((isLast ? arriveTime : steps[i + 1]) - start) * speed;
    done += ((isLast ? now : steps[i + 1]) - start) * speed;
  });
  return Math.min(1, Math.max(0, done / Math.max(total, 1)));
}

/** A march in half of the time that is left. */
export const hastened = (move: MoveInfo, now: number): MoveInfo => ({
  ...move,
  useTimes: [...(move.useTimes ?? []), now],
  arriveTime: now + Math.ceil((move.arriveTime - now) / 2),
});
