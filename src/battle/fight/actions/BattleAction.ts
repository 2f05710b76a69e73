import { guard } from '../../../engine';
import type { BattleRaid } from '../BattleRaid';

/**
 * Something that takes time in a fight. What it leads to follows in groups: one after the other, and together inside a group.
 * Time is that of the fight, which runs faster when the player wants it.
 */
export class BattleAction {
  private mInit = false;
  mContext!: BattleRaid;
  parent: BattleAction | undefined;
  actions: BattleAction[][] = [];
  /** Ends the fight. */
  isLastRound = false;

  OnEnter(): void {}

  /** True when it is over. */
  OnUpdate(elapsed: number): boolean {
    let left = elapsed;
    while (this.actions.length) {
      this.actions[0] = this.actions[0].filter((action) => !action.step(this.mContext, left));
      if (this.actions[0].length) return false;
      this.actions.shift();
      // The next group begins at once, so that a fight takes as long on a slow machine as on a fast one.
      left = 0;
    }
    return true;
  }

  OnExit(): void {}

  /** Begins it when it has not begun, and goes on with it. A broken one costs its own effect and nothing else. */
  step(context: BattleRaid, elapsed: number): boolean {
    let isOver = true;
    guard(() => {
      if (!this.mInit) {
        this.mInit = true;
        this.mContext = context;
        this.OnEnter();
      }
      isOver = this.OnUpdate(elapsed);
      if (isOver) this.OnExit();
    });
    return isOver;
  }

  /** Puts steps before all that follows. */
  protected before(...groups: BattleAction[][]): void {
    this.actions.unshift(...groups);
  }
}
