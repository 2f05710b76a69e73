/*
 * Checks that the light shows one cell at a time, stops at the prize and reports its end once,
 * unless the timers of its owner are removed before.
 */
import { expect, test } from 'vitest';
import { TimerManager } from '../../core/timers/TimerManager';
import { frame } from '../../engine';
import { lightRounds, runLight } from './runLight';

test('the running light slows down and stops once at the prize', () => {
  const lights = lightRounds(['a', 'b', 'c', 'd'], 'c', 2);
  // 2 rounds of 4 cells plus 3 steps to 'c' make 11 lights. Index 5 lies between the pauses of
  // start and end.
  expect([lights.length, lights[0], lights[5], lights.at(-1)?.[0]]).toEqual([11, ['a', 200], ['b', 120], 'c']);
  const owner = {};
  const lit = new Set<string>();
  let ends = 0;
  const run = () =>
    runLight({ lights, light: (cell, on) => (on ? lit.add(cell) : lit.delete(cell)), done: () => ends++ }, owner);
  run();
  for (let i = 0; i < 100; i++) {
    expect(lit.size).toBe(1);
    frame.advance(50);
  }
  expect([[...lit], ends]).toEqual([['c'], 1]);
  run();
  frame.advance(300);
  TimerManager.ins().removeAll(owner);
  for (let i = 0; i < 100; i++) frame.advance(50);
  expect(ends, 'a closed window stops the animation').toBe(1);
});
