import { frame } from '../frame';
import { APP_SLEPT, app } from './app';

/** Interval in ms at which the game runs while the page is hidden. */
const HIDDEN_STEP = 250;
/** The device may have slept if its clock has run ahead of the page's timer by this time in ms. It may also have been changed. */
const SLEPT = 1000;

/** Starts a timer that browsers do not slow down in hidden pages. */
function backgroundTimer(step: number, tick: () => void): () => void {
  try {
    const code = `setInterval(() => postMessage(0), ${step})`;
    const url = URL.createObjectURL(new Blob([code], { type: 'text/javascript' }));
    const worker = new Worker(url);
    URL.revokeObjectURL(url);
    worker.onmessage = tick;
    return () => worker.terminate();
  } catch {
    const timer = setInterval(tick, step);
    return () => clearInterval(timer);
  }
}

/** Runs the frames of a page: with animation frames while it is visible, with a timer while it is hidden. */
export function driveFrames(): void {
  const started = performance.now();
  /** Difference between the device's clock and the page's timer in ms. It grows if the timer stops while the device sleeps. */
  const lead = () => Date.now() - performance.now();
  let leadWhenHidden = lead();
  const clock = () => performance.now() - started + frame.skipped;
  let last = Number.NEGATIVE_INFINITY;
  let stopTimer: (() => void) | undefined;
  const draw = () => {
    requestAnimationFrame(draw);
    const now = clock();
    // Skips frames if the screen is faster than the game.
    if (stopTimer || now - last < 1000 / frame.frameRate - 4) return;
    last = now;
    frame.run(now);
  };
  const seen = () => {
    const { hidden } = document;
    if (hidden) {
      leadWhenHidden = lead();
      stopTimer ??= backgroundTimer(HIDDEN_STEP, () => frame.catchUp(clock()));
    } else {
      stopTimer?.();
      stopTimer = undefined;
      if (lead() - leadWhenHidden > SLEPT) app.dispatchEventWith(APP_SLEPT);
    }
    app.setPaused(hidden);
  };
  document.addEventListener('visibilitychange', seen);
  seen();
  requestAnimationFrame(draw);
}
