// Time per frame for events and timers: node --import @oxc-node/core/register bench/kernel.ts
import '../src/engine/headless';

const { frame } = await import('../src/engine');
const { MessageCenter } = await import('../src/core/bus/MessageCenter');
const { TimerManager } = await import('../src/core/timers/TimerManager');
const { durationOf, judge, reference } = await import('./reference');

const EVENTS = 10_000;
const TIMERS = 2_000;
const ROUNDS = 60;

const bus = MessageCenter.ins();
const timers = TimerManager.ins();
const nothing = () => {};
const nextFrame = () => frame.advance(16, 16);
const afterPause = () => frame.advance(200, 200);

/** Measures `run`, each time after `prepare`. The fastest run may take at most `most` times as long as the reference work. */
function measure(what: string, most: number, run: () => void, prepare = nothing): void {
  // Only `run` is timed. The reference work and `prepare` come before the clock starts.
  const times = Array.from({ length: ROUNDS }, () => {
    reference();
    prepare();
    return durationOf(run);
  });
  judge(what, Math.min(...times), most);
}

// 500 event names with three listeners each, every listener with its own owner object. A burst of
// 10,000 events uses each name 20 times.
for (let i = 0; i < 500; i++) for (let k = 0; k < 3; k++) bus.addListener(`ITEM_UPDATE${i}`, nothing, { i, k });
const burst = () => {
  for (let i = 0; i < EVENTS; i++) bus.dispatch(`ITEM_UPDATE${i % 500}`, i);
};
// The pause before each run lets the bus deliver the previous burst, so that queues do not pile up
// over the rounds.
measure(`${EVENTS} events are queued`, 0.85, burst, afterPause);
measure('  a frame that delivers them', 5.5, nextFrame, () => {
  afterPause();
  burst();
});
measure('  all of them after a pause', 4.8, afterPause, burst);

const owners = Array.from({ length: TIMERS }, (_, i) => ({ i }));
/**
 * Returns a function without parameters, as `measure` needs for both `run` and `prepare`.
 */
const start = (delay: number) => () => {
  for (const owner of owners) timers.doTimer(delay, 0, nothing, owner);
};
const leave = () => {
  for (const owner of owners) {
    timers.removeAll(owner);
    bus.removeAll(owner);
  }
};
// The delay is far beyond the frames that follow, so these timers are still waiting in the next
// measurement, which depends on this order.
measure(`${TIMERS} timers are started`, 1.4, start(1e9), nextFrame);
measure('  a frame in which none is due', 0.06, nextFrame);
measure('  a frame in which all are due', 0.2, nextFrame, start(0));
// Each round starts the timers again, because the run before has removed them. The owners have no
// listeners on the bus.
measure('  all owners leave', 0.72, leave, start(0));
