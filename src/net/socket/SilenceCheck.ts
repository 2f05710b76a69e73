import { GameModules } from '../../core/modules/GameModules';

const SECOND = 1000;
/** Seconds without any message after which the client sends a test request. */
const DOUBTFUL = 2;
/** Seconds after which the player is asked to wait. */
const SLOW = 3;
/** Seconds after which the connection counts as lost. */
const DEAD = 15;

interface Line {
  /** Sends a test request that every server answers. */
  probe(): void;
  giveUp(): void;
  /** Returns whether a request has become overdue. */
  secondPassed(): boolean;
}

/**
 * Detects a connection on which no messages arrive any more, for example after a network change. A single unanswered request does not count
 * as a lost connection.
 */
export class SilenceCheck {
  private timer: ReturnType<typeof setInterval> | undefined;
  private waiting = false;
  /** Counted by a timer instead of measured with a clock: time in which the page was inactive must not count. */
  private seconds = 0;

  constructor(private readonly line: Line) {}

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
    if (this.line.secondPassed() && !this.waiting) {
      // Send a test request now: its reply shows whether only the overdue request stays unanswered.
      this.waiting = true;
      this.seconds = DOUBTFUL - 1;
    }
    if (!this.waiting) return;
    this.seconds++;
    if (this.seconds === DOUBTFUL) this.line.probe();
    if (this.seconds === SLOW) GameModules.ViewManagerImpl?.ShowLoading();
    if (this.seconds === DEAD) this.line.giveUp();
  }
}
