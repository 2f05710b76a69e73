import { TimerManager } from '../timers/TimerManager';

export interface Rounds<Result> {
  /** Begins a round. Its result goes to `done`; one that cannot be paid, is refused or is never answered calls `stop`. */
  begin(done: (result: Result) => void, stop: () => void): void;
  /** Whether the result is good enough to end with. */
  isEnough(result: Result): boolean;
  /** Until the next round, in ms. */
  pause: number;
  /** Shows that it runs, or has stopped. */
  changed?(isRunning: boolean): void;
}

/** Does something again and again until the result is good enough: washing, refining, merging. */
export class AutoRepeat<Result> {
  /** Tells the rounds of one run from what is late of the run before. */
  private run = 0;
  isRunning = false;

  constructor(private readonly rounds: Rounds<Result>) {}

  start(): void {
    if (this.isRunning) return;
    this.run++;
    this.set(true);
    this.next();
  }

  /** Also while a round is under way: its result is only not followed by another one. */
  stop(): void {
    TimerManager.ins().removeAll(this);
    if (this.isRunning) this.set(false);
  }

  private set(isRunning: boolean): void {
    this.isRunning = isRunning;
    this.rounds.changed?.(isRunning);
  }

  private next(): void {
    const { run, rounds } = this;
    // Each round is answered once, however often it calls back.
    let isOpen = true;
    const answer = (goOn: () => void): void => {
      if (!isOpen || !this.isRunning || run !== this.run) return;
      isOpen = false;
      goOn();
    };
    const done = (result: Result): void =>
      answer(() => {
        if (rounds.isEnough(result)) this.stop();
        else TimerManager.ins().doTimer(rounds.pause, 1, this.next, this);
      });
    rounds.begin(done, () => answer(() => this.stop()));
  }
}
