/*
 * Provides the timing steps from which the other actions build their sequences. `wait` and `call`
 * each return a complete group: used as an entry of a list they run in sequence, while spreading
 * several into one array makes them run in parallel.
 */
import { BattleAction } from './BattleAction';

export class BDelayAction extends BattleAction {
  constructor(private mDelay: number) {
    super();
  }

  override OnUpdate(elapsed: number): boolean {
    // A delay of 0 is over at the first update. Groups in `actions` are not run here, because the
    // inherited update is replaced.
    this.mDelay -= elapsed;
    return this.mDelay <= 0;
  }
}

export class BDelayFunAction extends BDelayAction {
  constructor(
    delay: number,
    private readonly fun: () => void,
  ) {
    super(delay);
  }

  /**
   * Runs once, when the delay is over.
   */
  override OnExit(): void {
    this.fun();
  }
}

/** Waits until it is ended from outside, or until a maximum time. */
export class BWaitAction extends BDelayAction {
  private isEnd = false;

  constructor(
    private readonly begin: (done: () => void) => void,
    most: number,
  ) {
    super(most);
  }

  override OnEnter(): void {
    this.begin(() => {
      this.isEnd = true;
    });
  }

  override OnUpdate(elapsed: number): boolean {
    // The countdown comes first so that it runs on every update. If `done` is called after the
    // limit, it has no further effect.
    return super.OnUpdate(elapsed) || this.isEnd;
  }
}

export const wait = (ms: number): BattleAction[] => [new BDelayAction(ms)];
export const call = (fun: () => void, delay = 0): BattleAction[] => [new BDelayFunAction(delay, fun)];

/** Converts frames of the tables (30 per second) to ms. */
export const frames = (count = 0): number => (count * 1000) / 30;
