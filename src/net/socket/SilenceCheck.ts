import { GameModules } from '../../core/modules/GameModules';

const SECOND = 1000;
/** After so many seconds without a word the player is told to wait, and after so many the line counts as dead. */
const SLOW = 3;
const DEAD = 15;

/** Notices a server that leaves a question unanswered on an open line, as after a change of the network. */
export class SilenceCheck {
  private timer: ReturnType<typeof setInterval> | undefined;
  private waiting = false;
  /** Counted, not measured: a page that has slept must not take its own sleep for the server's. */
  private seconds = 0;

  constructor(private readonly onDead: () => void) {}

  start(): void {
    this.stop();
    this.timer = setInterval(() => this.count(), SECOND);
  }

  stop(): void {
    clearInterval(this.timer);
    this.waiting = false;
    this.seconds = 0;
  }

  asked(): void {
    this.waiting = true;
  }

  heard(): void {
    if (this.seconds >= SLOW) GameModules.ViewManagerImpl?.HideLoading();
    this.waiting = false;
    this.seconds = 0;
  }

  private count(): void {
    if (!this.waiting) return;
    this.seconds++;
    if (this.seconds === SLOW) GameModules.ViewManagerImpl?.ShowLoading();
    if (this.seconds === DEAD) this.onDead();
  }
}
