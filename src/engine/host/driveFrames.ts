import { frame } from '../frame';
import { app } from './app';

/** How often the game catches up while nobody sees it, in ms. */
const HIDDEN_STEP = 250;

/** A timer that a browser does not slow down in a hidden page. */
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

/** Drives the frames of a page: by its drawing while it is seen, by a timer while it is hidden. */
export function driveFrames(): void {
  const started = performance.now();
  const clock = () => performance.now() - started;
  let last = Number.NEGATIVE_INFINITY;
  let stopTimer: (() => void) | undefined;
  const draw = () => {
    requestAnimationFrame(draw);
    const now = clock();
    // A screen that is faster than the game leaves some frames out.
    if (stopTimer || now - last < 1000 / frame.frameRate - 4) return;
    last = now;
    frame.run(now);
  };
  const seen = () => {
    const { hidden } = document;
    if (hidden) stopTimer ??= backgroundTimer(HIDDEN_STEP, () => frame.catchUp(clock()));
    else {
      stopTimer?.();
      stopTimer = undefined;
    }
    app.setPaused(hidden);
  };
  document.addEventListener('visibilitychange', seen);
  seen();
  requestAnimationFrame(draw);
}
