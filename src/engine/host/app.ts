import { EventDispatcher } from '../events';

export const APP_PAUSE = 'pause';
export const APP_RESUME = 'resume';
/** Sent before `APP_RESUME` if the device may have slept. The game's clock has then stood still: correct it with `frame.skip`. */
export const APP_SLEPT = 'slept';

/** Sends events when the app goes to the background and when it returns. */
class App extends EventDispatcher {
  paused = false;

  setPaused(paused: boolean): void {
    if (this.paused === paused) return;
    this.paused = paused;
    this.dispatchEventWith(paused ? APP_PAUSE : APP_RESUME);
  }
}

export const app = new App();
