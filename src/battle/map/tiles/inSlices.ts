import { TimerManager } from '../../../core/timers/TimerManager';
import { guard } from '../../../engine';

interface Slices {
  /** Number of items per slice. */
  count: number;
  /** Pause between slices in ms. Default: until the next frame. */
  pause?: number;
  /** The work ends with the timers of this object, for good. */
  owner: object;
}

/**
 * Makes many things without holding up the game. What joins the list meanwhile is made as well, and one that fails does not
 * stop the others.
 */
export function inSlices<T>(items: Iterable<T>, { count, pause = 0, owner }: Slices, make: (item: T) => void) {
  const rest = items[Symbol.iterator]();
  return new Promise<void>((done) => {
    const slice = () => {
      for (let made = 0; made < count; made++) {
        const next = rest.next();
        if (next.done) {
          done();
          return;
        }
        guard(() => make(next.value));
      }
      if (pause) TimerManager.ins().doTimer(pause, 1, slice, owner);
      else TimerManager.ins().doNext(slice, owner);
    };
    slice();
  });
}
