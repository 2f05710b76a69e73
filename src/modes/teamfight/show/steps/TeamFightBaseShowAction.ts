/** State of a display action. */
export enum ActionState {
  Running = 1,
  Finished = 2,
  /** The action cannot finish normally and is skipped. */
  GivenUp = 99,
}

export const isDone = (state: ActionState): boolean => state !== ActionState.Running;

/** Base of display actions. Starts at its first update; times are scaled by the playback speed. */
export class TeamFightBaseShowAction {
  protected _updateState = ActionState.Running;
  protected _updateTime = 0;
  protected _isInit = false;
  enable = false;

  get updateState(): ActionState {
    return this._updateState;
  }

  get isInit(): boolean {
    return this._isInit;
  }

  init(): void {
    this._updateState = ActionState.Running;
    this._updateTime = 0;
    this.enable = this._isInit = true;
    this.onInit();
  }

  update(elapsed: number): ActionState {
    if (!this.enable || isDone(this._updateState)) return this._updateState;
    this._updateTime += elapsed;
    this._updateState = this.onUpdate(elapsed);
    if (this._updateState === ActionState.Finished) this.finish();
    return this._updateState;
  }

  /** Starts or updates the action. */
  play(elapsed: number): ActionState {
    if (!this._isInit) this.init();
    return this.update(elapsed);
  }

  finish(): void {
    this.enable = false;
    this.onFinish();
  }

  protected onInit(): void {}

  protected onUpdate(_elapsed: number): ActionState {
    return ActionState.Finished;
  }

  protected onFinish(): void {}
}

/** Runs actions one after another. */
export class TeamFightSequenceAction extends TeamFightBaseShowAction {
  private at = 0;

  constructor(private readonly actions: readonly TeamFightBaseShowAction[]) {
    super();
  }

  protected override onUpdate(elapsed: number): ActionState {
    if (this.at >= this.actions.length) return ActionState.Finished;
    if (isDone(this.actions[this.at].play(elapsed))) this.at++;
    return ActionState.Running;
  }
}

/** Runs actions at the same time. */
export class TeamFightParallelAction extends TeamFightBaseShowAction {
  constructor(private readonly actions: readonly TeamFightBaseShowAction[]) {
    super();
  }

  protected override onUpdate(elapsed: number): ActionState {
    const states = this.actions.map((action) => action.play(elapsed));
    return states.every(isDone) ? ActionState.Finished : ActionState.Running;
  }
}

/** Runs a function immediately and optionally lasts for some time. */
export class TimedAction extends TeamFightBaseShowAction {
  constructor(
    private readonly begin: () => void,
    private readonly time = 0,
  ) {
    super();
  }

  protected override onInit(): void {
    this.begin();
  }

  protected override onUpdate(): ActionState {
    return this._updateTime < this.time ? ActionState.Running : ActionState.Finished;
  }
}
