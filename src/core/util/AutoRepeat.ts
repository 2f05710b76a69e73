import { TimerManager } from '../timers/TimerManager';

export interface Rounds<Result> {
  /** Starts a round. Pass its result to `done`. Call `stop` if the player cannot pay, or if the server refuses or does not reply. */
  begin(done: (result: Result) => void, stop: () => void): void;
  /** Whether the result is good enough to stop. */
  isEnough(result: Result): boolean;
  /** Pause between two rounds in ms. */
  pause: number;
  /** Called when the repetition starts or stops, to update the window. */
  changed?(isRunning: boolean): void;
}

/** Repeats an action until its result is good enough, for example washing, refining or merging. */
export class AutoRepeat<Result> {
  /** Number of the current run. Late replies of an earlier run are ignored. */
  private run = 0;
  isRunning = false;

  constructor(private readonly rounds: Rounds<Result>) {}

  start(): void {
    if (this.isRunning) return;
    this.run++;
    this.set(true);
    this.next();
  }

  /** Stops the repetition. A round in progress still finishes, but no other one follows. */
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
    // Accept only the first answer of each round.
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
