import { guard } from '../../../engine';
import type { BattleRaid } from '../BattleRaid';

/**
 * A timed action in a fight. Its following actions are in groups: groups run one after another, the actions of a group in parallel. Time is
 * scaled by the fight speed.
 */
export class BattleAction {
  private mInit = false;
  mContext!: BattleRaid;
  parent: BattleAction | undefined;
  actions: BattleAction[][] = [];
  /** Ends the fight. */
  isLastRound = false;

  OnEnter(): void {}

  /** Returns true when the action is finished. */
  OnUpdate(elapsed: number): boolean {
    let left = elapsed;
    while (this.actions.length) {
      this.actions[0] = this.actions[0].filter((action) => !action.step(this.mContext, left));
      if (this.actions[0].length) return false;
      this.actions.shift();
      // The next group starts in the same frame, so that a low frame rate hardly prolongs the fight.
      left = 0;
    }
    return true;
  }

  OnExit(): void {}

  /** Starts or continues the action. An error ends only this action, not the fight. */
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

  /** Adds actions in front of all following ones. */
  protected before(...groups: BattleAction[][]): void {
    this.actions.unshift(...groups);
  }
}
