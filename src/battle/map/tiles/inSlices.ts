import { TimerManager } from '../../../core/timers/TimerManager';
import { guard } from '../../../engine';

interface Slices {
  /** Number of items per slice. */
  count: number;
  /** Pause between slices in ms. Default: until the next frame. */
  pause?: number;
  /** The work ends permanently if the timers of this object are removed. */
  owner: object;
}

/** Creates many objects without blocking the game. Items added to the list meanwhile are included, and errors do not stop the others. */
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
