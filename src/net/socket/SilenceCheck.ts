import { GameModules } from '../../core/modules/GameModules';

const SECOND = 1000;
/** After so many seconds without a word the server is asked whether it is there, */
const DOUBTFUL = 2;
/** the player is told to wait, */
const SLOW = 3;
/** and the line counts as dead. */
const DEAD = 15;

interface Line {
  /** Asks something that any server answers. */
  probe(): void;
  giveUp(): void;
  secondPassed(): void;
}

/** Notices a server that says nothing on an open line, as after a change of the network. One that only leaves a question unanswered is there. */
export class SilenceCheck {
  private timer: ReturnType<typeof setInterval> | undefined;
  private waiting = false;
  /** Counted, not measured: a page that has slept must not take its own sleep for the server's. */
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
    this.line.secondPassed();
    if (!this.waiting) return;
    this.seconds++;
    if (this.seconds === DOUBTFUL) this.line.probe();
    if (this.seconds === SLOW) GameModules.ViewManagerImpl?.ShowLoading();
    if (this.seconds === DEAD) this.line.giveUp();
  }
}
