import { type EaseFunction, guard } from '../../../engine';
import type { MinePlayer } from './MinePlayer';

/** States that an action reports. The last two end it. */
export enum ActionState {
  Waiting = 0,
  Running = 1,
  Finished = 3,
  Broken = 100,
}

/** A part of what a dig shows. All of them run on the time that the manager hands on. */
export abstract class MineAction {
  state = ActionState.Waiting;

  get isOver(): boolean {
    return this.state === ActionState.Finished || this.state === ActionState.Broken;
  }

  protected init(): void {}
  /** Answers whether it goes on. */
  protected abstract step(dt: number): boolean;

  /** An action that throws ends, so that the others go on. */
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

/** Waits. */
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

/** Moves something: `show` gets a share from 0 to 1. */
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

/** Plays an animation of the player. A loop ends at once, so that the rest goes on. */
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

/** One after another. */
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

/** Together, until all have finished. */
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

/** Plays lists of actions one after another, each frame by frame. */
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
    // An action may have cleared everything.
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
