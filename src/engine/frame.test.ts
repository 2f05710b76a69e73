/*
 * Checks the frame loop by moving its clock by hand: first the order of callbacks within a frame,
 * then how long gaps in time are divided up. Both tests share the one `frame` object, so each
 * removes its callbacks again.
 */
import { expect, test } from 'vitest';
import { frame, Phase } from '.';

test('callbacks of a frame run in a fixed order, and can be added or removed during it', () => {
  const log: string[] = [];
  const late = () => void log.push('late');
  const gone = () => void log.push('gone');
  const owner = {};
  const first = () => {
    log.push('tick');
    frame.start(late, owner);
    frame.stop(gone);
  };
  const listen = (phase: Phase, what: string) => {
    const fn = () => void log.push(what);
    frame.start(fn, owner, phase);
    return () => frame.stop(fn, owner, phase);
  };
  // Registered in reverse, to show that the phase decides the order.
  const ends = [listen(Phase.Draw, 'draw'), listen(Phase.Layout, 'layout'), listen(Phase.Tween, 'tween')];
  frame.start(first, owner);
  // The second, identical request must not make `tick` appear twice.
  frame.start(first, owner);
  frame.start(gone);
  frame.afterRender(() => log.push('after'));
  frame.advance(10);
  // `late` was added during this frame and waits for the next, while `gone` was removed before its
  // turn. The `afterRender` callback runs once and is followed by a second layout.
  expect(log.splice(0)).toEqual(['tick', 'tween', 'layout', 'after', 'layout', 'draw']);
  frame.advance(10);
  expect(log.splice(0)).toEqual(['tick', 'late', 'tween', 'layout', 'draw']);
  for (const end of ends) end();
  frame.stop(first, owner);
  frame.stop(late, owner);
  frame.advance(10);
  expect(log).toEqual([]);
});

test('time in a hidden page passes in short frames without drawing, and nothing moves by more than 100 ms a frame', () => {
  const steps: number[] = [];
  let before = frame.now();
  const tick = (now: number) => {
    expect([frame.isSeen, frame.step > 0, frame.step < 40]).toEqual([false, true, true]);
    steps.push(now - before);
    before = now;
    return undefined;
  };
  const start = frame.now();
  frame.start(tick);
  frame.catchUp(start + 250);
  expect([frame.now() - start, Math.max(...steps) < 40, steps.length]).toEqual([250, true, 8]);
  steps.length = 0;
  frame.catchUp(start + 3_600_000);
  // Steps below 40 ms alone would need over 90,000 calls for an hour, so the clock must advance
  // further than `frame.step` says.
  expect([frame.now() - start, steps.length < 100]).toEqual([3_600_000, true]);
  // `tick` expects a hidden page and short steps, which the visible frame below does not have.
  frame.stop(tick);
  frame.run(start + 7_200_000);
  expect([frame.now() - start, frame.step, frame.isSeen]).toEqual([7_200_000, 100, true]);
});
