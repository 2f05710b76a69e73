import { expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import * as core from '..';
import { registry } from '../modules/registry';
import { TimerManager } from './TimerManager';

registry.add(core);

/** Runs frames at the given moments after now. */
function framesAt(...moments: number[]): void {
  let before = 0;
  for (const moment of moments) {
    frame.advance(moment - before, moment - before);
    before = moment;
  }
}

test('a late timer catches up by its pace, tells the elapsed time and ends once', () => {
  const owner = {};
  const told: number[] = [];
  const done = vi.fn();
  TimerManager.ins().doTimer(100, 3, (elapsed: number) => told.push(elapsed), owner, done, owner);
  framesAt(50, 100, 130, 260, 300, 420);
  expect(told).toEqual([100, 160, 160]);
  expect(done).toHaveBeenCalledOnce();
});

test('what an owner has started ends with it, and a failing task does not stop the others', () => {
  const owner = {};
  const [gone, fine] = [vi.fn(), vi.fn()];
  vi.spyOn(console, 'error').mockImplementation(() => {});
  TimerManager.ins().doTimer(10, 0, gone, owner);
  TimerManager.ins().doTimer(
    10,
    1,
    () => {
      throw new Error('broken');
    },
    {},
  );
  TimerManager.ins().doTimer(10, 1, fine, {});
  TimerManager.ins().removeAll(owner);
  framesAt(20, 40);
  expect(gone).not.toHaveBeenCalled();
  expect(fine).toHaveBeenCalledOnce();
});
