import { frame } from '../../../engine';

/** Time in ms in which a second tap belongs to the one that has skipped the animation. */
const SKIP_TAP = 400;

/**
 * Handler for taps on a result: ends the running animation, later closes the window or draws again. `skip` returns the function that ends the
 * animation, or nothing if all results are shown.
 */
export function skipOrClose(skip: () => (() => void) | undefined, then: () => void): () => void {
  let skippedAt = -SKIP_TAP;
  return () => {
    const finish = skip();
    if (finish) {
      skippedAt = frame.now();
      finish();
    } else if (frame.now() - skippedAt >= SKIP_TAP) then();
  };
}
