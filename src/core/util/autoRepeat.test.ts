/*
 * Plays the server and the player for an AutoRepeat: each started round lands in `rounds`, where a
 * test answers it by hand, and `frame.advance` lets the pauses pass.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import { AutoRepeat } from './AutoRepeat';

const PAUSE = 1000;
/** Callbacks of each started round. */
let rounds: { done(result: number): void; stop(): void }[];
let changes: boolean[];
let washing: AutoRepeat<number>;

beforeEach(() => {
  [rounds, changes] = [[], []];
  washing = new AutoRepeat<number>({
    begin: (done, stop) => void rounds.push({ done, stop }),
    isEnough: (result) => result >= 5,
    pause: PAUSE,
    changed: (isRunning) => void changes.push(isRunning),
  });
});

test('repeats after a pause until a result is good enough', () => {
  washing.start();
  // The second start must be ignored; `changes` holds a single `true` at the end.
  washing.start();
  rounds[0].done(1);
  // 900 ms into the pause there is no new round; the next 200 ms complete it.
  frame.advance(PAUSE - 100, 20);
  expect(rounds).toHaveLength(1);
  frame.advance(200, 20);
  rounds[1].done(5);
  frame.advance(2 * PAUSE, 20);
  expect([rounds.length, washing.isRunning, changes]).toEqual([2, false, [true, false]]);
});

test('ends after a refusal or when the player stops it, during a pause or a round', () => {
  washing.start();
  rounds[0].stop();
  washing.start();
  rounds[1].done(1);
  // Stops during the pause, so the waiting round must not begin.
  washing.stop();
  frame.advance(2 * PAUSE, 20);
  washing.start();
  washing.stop();
  // An answer to the previous run does not count for the next one.
  washing.start();
  // Round 2 belongs to a run that was stopped. Accepting its answer would start a fifth round.
  rounds[2].done(1);
  frame.advance(2 * PAUSE, 20);
  expect([rounds.length, washing.isRunning]).toEqual([4, true]);
  // Only the first answer of a round counts.
  rounds[3].done(1);
  rounds[3].stop();
  frame.advance(PAUSE + 100, 20);
  expect([rounds.length, washing.isRunning]).toEqual([5, true]);
  washing.stop();
});

test('rounds with immediate answers still pause in between', () => {
  const begin = vi.fn((done: (result: number) => void) => done(0));
  const eager = new AutoRepeat<number>({ begin, isEnough: () => false, pause: PAUSE });
  eager.start();
  frame.advance(PAUSE * 2 + 100, 20);
  // One round at the start and one after each of the two pauses.
  expect(begin).toHaveBeenCalledTimes(3);
  eager.stop();
});
