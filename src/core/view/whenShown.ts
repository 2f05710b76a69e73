import { Event, type Image } from '../../engine';
import { TimerManager } from '../timers/TimerManager';

/** Maximum waiting time for a picture in ms. */
const PATIENCE = 4000;

/** Calls `done` when an image shows its current picture, so that clouds open above it. */
export function whenShown(image: Image, done: () => void): void {
  if (image.isShown) {
    done();
    return;
  }
  const shown = (): void => {
    image.removeEventListener(Event.COMPLETE, shown, image);
    TimerManager.ins().remove(shown, image);
    done();
  };
  image.addEventListener(Event.COMPLETE, shown, image);
  TimerManager.ins().doTimer(PATIENCE, 1, shown, image);
}
