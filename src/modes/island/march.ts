import type { MoveInfo } from './messages';

/** Duration of a march in s. `path` includes the first cell. */
export const marchTime = (path: readonly number[], moveTime: number): number => Math.max(0, path.length - 1) * moveTime;

/** Completed part of a march, from 0 to 1. */
export function marchedPart({ departureTime, arriveTime, useTimes }: MoveInfo, now: number): number {
  if (arriveTime <= now) return 1;
  // Each speed-up doubles the speed, so the time after it counts twice as much.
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

/** Returns the march with half of its remaining time. */
export const hastened = (move: MoveInfo, now: number): MoveInfo => ({
  ...move,
  useTimes: [...move.useTimes, now],
  arriveTime: now + Math.ceil((move.arriveTime - now) / 2),
});
