import { type EaseFunction, guard } from '../../../engine';
import type { MinePlayer } from './MinePlayer';

/** States of an action. The last two mean that it has ended. */
export enum ActionState {
  Waiting = 0,
  Running = 1,
  Finished = 3,
  Broken = 100,
}

/** An animation step. All steps use the time passed to `update`. */
export abstract class MineAction {
  state = ActionState.Waiting;

  get isOver(): boolean {
    return this.state === ActionState.Finished || this.state === ActionState.Broken;
  }

  protected init(): void {}
  /** Returns whether the action continues. */
  protected abstract step(dt: number): boolean;

  /** If an action throws, it ends, and the others continue. */
  update(dt: number): ActionState {
    if (this.isOver) return this.state;
    let state = ActionState.Broken;
    guard(() => {
      if (this.state === ActionState.Waiting) this.init();
      state = this.step(dt) ? ActionState.Running : ActionState.Finished;
    });
    this.state = state;
    return state;
  }
}

export class MineDelayAction extends MineAction {
  protected constructor(private left: number) {
    super();
  }

  static create = (ms: number): MineDelayAction => new MineDelayAction(ms);

  protected step(dt: number): boolean {
    this.left -= dt;
    return this.left > 0;
  }
}

/** Calls a function once. */
export class MineFunctionAction extends MineAction {
  protected constructor(private readonly run: () => void) {
    super();
  }

  static create = (run: () => void): MineFunctionAction => new MineFunctionAction(run);

  protected step(): boolean {
    this.run();
    return false;
  }
}

/** Interpolates from 0 to 1 and passes the value to `show`. */
export class MineGlideAction extends MineAction {
  private time = 0;

  protected constructor(
    private readonly ms: number,
    private readonly show: (share: number) => void,
    private readonly ease: EaseFunction,
  ) {
    super();
  }

  static create = (ms: number, show: (share: number) => void, ease: EaseFunction = (t) => t): MineGlideAction =>
    new MineGlideAction(ms, show, ease);

  protected step(dt: number): boolean {
    this.time += dt;
    const share = this.ms > 0 ? Math.min(1, this.time / this.ms) : 1;
    this.show(this.ease(share));
    return share < 1;
  }
}

/** Plays an animation of the player. A looped one continues, but the action ends immediately. */
export class MinePlayerEntityAction extends MineAction {
  private left = 0;

  protected constructor(
    private readonly player: MinePlayer,
    private readonly animation: string,
    private readonly loop: boolean,
  ) {
    super();
  }

  static create = (player: MinePlayer, animation: string, loop = false): MinePlayerEntityAction =>
    new MinePlayerEntityAction(player, animation, loop);

  protected override init(): void {
    const ms = this.player.act(this.animation, this.loop);
    this.left = this.loop ? 0 : ms;
  }

  protected step(dt: number): boolean {
    this.left -= dt;
    return this.left > 0;
  }
}

/** Runs actions one after the other. */
export class MineSequenceAction extends MineAction {
  protected constructor(private readonly actions: MineAction[]) {
    super();
  }

  static create = (actions: MineAction[]): MineSequenceAction => new MineSequenceAction(actions);

  protected step(dt: number): boolean {
    // Steps without a duration happen in the same frame.
    for (let time = dt; this.actions.length; time = 0) {
      this.actions[0].update(time);
      if (!this.actions[0].isOver) return true;
      this.actions.shift();
    }
    return false;
  }
}

/** Runs actions at the same time, and ends when all have ended. */
export class MineParallelAction extends MineAction {
  protected constructor(private readonly actions: readonly MineAction[]) {
    super();
  }

  static create = (actions: readonly MineAction[]): MineParallelAction => new MineParallelAction(actions);

  protected step(dt: number): boolean {
    for (const action of this.actions) action.update(dt);
    return this.actions.some(({ isOver }) => !isOver);
  }
}

/** Plays groups of actions one after the other. */
export class MineActionManager {
  private static instance: MineActionManager | undefined;
  static ins = (): MineActionManager => (MineActionManager.instance ??= new MineActionManager());

  private _showActionQueue: MineAction[][] = [];
  private _showingActionList: MineAction[] = [];
  private _enable = false;

  addActionList(list: MineAction[]): void {
    this._showActionQueue.push(list);
  }

  enable(): void {
    this._enable = true;
  }

  onUpdate(dt: number): void {
    if (!this._enable) return;
    if (!this._showingActionList.length) {
      const next = this._showActionQueue.shift();
      if (!next) {
        this._enable = false;
        return;
      }
      this._showingActionList = next;
    }
    const running = this._showingActionList;
    for (const action of running) action.update(dt);
    // An action may have cleared the whole queue.
    if (running === this._showingActionList && running.every(({ isOver }) => isOver)) this._showingActionList = [];
  }

  checkIsAllFin(): boolean {
    return !this._showActionQueue.length && !this._showingActionList.length;
  }

  clear(): void {
    this._showActionQueue = [];
    this._showingActionList = [];
    this._enable = false;
  }
}
