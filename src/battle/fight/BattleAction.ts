import { guard } from '../../engine';
import type { BattleRaid } from './BattleRaid';

/** Something that takes time in a fight. What it leads to follows in groups: one after the other, and together inside a group. */
export class BattleAction {
  private mInit = false;
  mContext!: BattleRaid;
  parent: BattleAction | undefined;
  actions: BattleAction[][] = [];
  /** Ends the fight. */
  isLastRound = false;

  Init(context: BattleRaid): void {
    this.mContext = context;
  }

  OnEnter(): void {}

  /** True when it is over. */
  OnUpdate(elapsed: number): boolean {
    const [group] = this.actions;
    if (!group) return true;
    this.actions[0] = group.filter((action) => !action.step(this.mContext, elapsed));
    if (!this.actions[0].length) this.actions.shift();
    return false;
  }

  OnExit(): void {}

  /** Begins it when it has not begun, and goes on with it. A broken one costs its own effect and nothing else. */
  step(context: BattleRaid, elapsed: number): boolean {
    let over = true;
    guard(() => {
      if (!this.mInit) {
        this.mInit = true;
        this.Init(context);
        this.OnEnter();
      }
      over = this.OnUpdate(elapsed);
      if (over) this.OnExit();
    });
    return over;
  }

  /** Puts steps before all that follows. */
  protected before(...groups: BattleAction[][]): void {
    this.actions.unshift(...groups);
  }
}

export class BDelayAction extends BattleAction {
  constructor(private mDelay: number) {
    super();
  }

  override OnUpdate(elapsed: number): boolean {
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

  override OnExit(): void {
    this.fun();
  }
}

export const wait = (ms: number): BattleAction[] => [new BDelayAction(ms)];
export const call = (fun: () => void, delay = 0): BattleAction[] => [new BDelayFunAction(delay, fun)];

/** Frames of the tables, which count thirty a second. */
export const frames = (count = 0): number => (count * 1000) / 30;
