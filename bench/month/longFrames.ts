import type { Playing } from '../../sandbox/testing/playing';
import { Slot } from '../../src/battle/raid/Slot';
import { Frame, frame } from '../../src/engine/frame';
import { isGameRunning } from '../../src/ui/interruptions';

/** Maps and fights advance by this time in ms per step at most. */
const STEP = 40;
const MOST_STEPS = 10;
/** One of this number of frames is drawn. */
const DRAWN = 10;
/** Frames per second while the player waits, and the time in seconds from which he does. The pause after a tap is shorter. */
const [CALM, WAITING] = [5, 1];

/** Saves time: fewer frames per second while nothing is touched, of which only some are drawn. Maps and fights still go on at full speed. */
export function withLongFrames(playing: Playing): Playing {
  let frames = 0;
  frame.run = (now) => Frame.prototype.run.call(frame, now, frames++ % DRAWN === 0);
  // Games stand still in frames that their player cannot see.
  Object.defineProperty(frame, 'isSeen', { get: () => true, set: () => {} });
  const { step } = Slot.prototype;
  const last = new WeakMap<object, number>();
  Slot.prototype.step = function (now: number): void {
    const start = Math.max(last.get(this) ?? now, now - MOST_STEPS * STEP);
    for (let time = start + STEP; time < now; time += STEP) step.call(this, time);
    step.call(this, now);
    last.set(this, now);
  };
  const isCalm = (seconds: number): boolean => seconds > WAITING && !isGameRunning();
  const pass: Playing['pass'] = (seconds, pictures = isCalm(seconds) ? CALM : undefined) =>
    playing.pass(seconds, pictures);
  return Object.create(playing, { pass: { value: pass } });
}
