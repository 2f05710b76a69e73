/*
 * Drives `Walk` with fixed time steps and checks stopping distance, corners and timing, at a speed
 * in px per second.
 */
import { expect, test } from 'vitest';
import { Walk } from './walk';

/** Walks in steps of 20 ms. Returns the final position and the duration. */
function finish(walk: Walk): { place: number[]; ms: number } {
  let place: number[] = [];
  let ms = 0;
  for (; walk.isMoving; ms += 20) place = walk.update(20);
  return { place, ms };
}

test('a walk stops at the given distance from its goal, and does not start within that distance', () => {
  const walk = new Walk();
  expect(walk.along({ x: 0, y: 0 }, [{ x: 300, y: 400 }], 210, 100)).toBe(true);
  // 400 of the 500 px are walked, which takes about 1905 ms, so 96 whole steps.
  expect(finish(walk)).toEqual({ place: [240, 320], ms: 1920 });
  expect(walk.along({ x: 0, y: 0 }, [{ x: 300, y: 400 }], 210, 600)).toBe(false);
  expect(walk.isMoving).toBe(false);
});

test('the duration of a path with turns depends only on its length', () => {
  const walk = new Walk();
  // End first: the corner (420, 0) is reached before (420, 420).
  const way = [
    { x: 420, y: 420 },
    { x: 420, y: 0 },
  ];
  walk.along({ x: 0, y: 0 }, way, 210, 0);
  expect(walk.update(1990)[0]).toBeCloseTo(418, 0);
  // The step halts exactly on the corner, but its surplus time counts later: 3000 ms give 630 px,
  // 210 beyond the corner.
  expect(walk.update(40)).toEqual([420, 0]);
  expect(walk.update(970)[1]).toBeCloseTo(210, 0);
  expect(finish(walk).place).toEqual([420, 420]);
});
