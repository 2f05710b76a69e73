// Time per frame for events and timers: node --import @oxc-node/core/register bench/kernel.ts
import '../src/engine/headless';

const { frame } = await import('../src/engine');
const { MessageCenter } = await import('../src/core/bus/MessageCenter');
const { TimerManager } = await import('../src/core/timers/TimerManager');

const EVENTS = 10_000;
const TIMERS = 2_000;
const ROUNDS = 60;

const bus = MessageCenter.ins();
const timers = TimerManager.ins();
const nothing = () => {};
const nextFrame = () => frame.advance(16, 16);
const afterPause = () => frame.advance(200, 200);

/** Measures `run`, each time after `prepare`. A median above `budget` ms is reported as an error. */
function measure(what: string, budget: number, run: () => void, prepare = nothing): void {
  const times = Array.from({ length: ROUNDS }, () => {
    prepare();
    const start = performance.now();
    run();
    return performance.now() - start;
  }).sort((a, b) => a - b);
  const middle = times[ROUNDS >> 1];
  const verdict = middle > budget ? `MORE THAN ${budget}` : `of ${budget}`;
  console.log(`${what.padEnd(48)}${middle.toFixed(3)} ms ${verdict}, at worst ${times[ROUNDS - 1].toFixed(1)}`);
  if (middle > budget) process.exitCode = 1;
}

for (let i = 0; i < 500; i++) for (let k = 0; k < 3; k++) bus.addListener(`ITEM_UPDATE${i}`, nothing, { i, k });
const burst = () => {
  for (let i = 0; i < EVENTS; i++) bus.dispatch(`ITEM_UPDATE${i % 500}`, i);
};
measure(`${EVENTS} events are queued`, 5, burst, afterPause);
measure('  a frame that delivers them', 5.5, nextFrame, () => {
  afterPause();
  burst();
});
measure('  all of them after a pause', 16, afterPause, burst);

const owners = Array.from({ length: TIMERS }, (_, i) => ({ i }));
const start = (delay: number) => () => {
  for (const owner of owners) timers.doTimer(delay, 0, nothing, owner);
};
const leave = () => {
  for (const owner of owners) {
    timers.removeAll(owner);
    bus.removeAll(owner);
  }
};
measure(`${TIMERS} timers are started`, 5, start(1e9), nextFrame);
measure('  a frame in which none is due', 0.5, nextFrame);
measure('  a frame in which all are due', 2, nextFrame, start(0));
measure('  all owners leave', 5, leave, start(0));
