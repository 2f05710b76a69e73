/*
 * Keeps a current, a previous and a global state for one owner, and hands that owner to the states
 * with every call. `setCurrentState` has to come before `changeState`, which leaves the old state,
 * remembers it and enters the new one. Updates and messages reach the current state first, then
 * the global one.
 */
import type { StateBase } from './StateBase';

/** Runs the current state of its owner, and additionally a global state. */
export class StateMachine<Owner = unknown, Message = unknown> {
  private _currentState: StateBase<Owner, Message> | null = null;
  private _previousState: StateBase<Owner, Message> | null = null;
  private _globalState: StateBase<Owner, Message> | null = null;

  constructor(private readonly _owner: Owner) {}

  /**
   * Neither leaves the old state nor records it as the previous one, so it suits the first state,
   * not later changes.
   */
  setCurrentState(state: StateBase<Owner, Message>): void {
    this._currentState = state;
    state.$enter(this._owner);
  }

  setGlobalState(state: StateBase<Owner, Message>): void {
    this._globalState = state;
    state.$enter(this._owner);
  }

  getCurrentState(): StateBase<Owner, Message> | null {
    return this._currentState;
  }

  getPreviousState(): StateBase<Owner, Message> | null {
    return this._previousState;
  }

  getGlobalState(): StateBase<Owner, Message> | null {
    return this._globalState;
  }

  /** Returns false if the machine is already in a state of this class. The global state is informed of every change. */
  changeState(state: StateBase<Owner, Message>): boolean {
    if (this.isChangeStateBreak(state)) return false;
    try {
      // Without a current state this throws before a field has changed.
      this._currentState!.$exit(this._owner);
      this._globalState?.$exit(this._owner);
      this._previousState = this._currentState;
      // Set before `$enter`, so that a state which asks the machine while entering finds itself as
      // the current one.
      this._currentState = state;
      state.$enter(this._owner);
      this._globalState?.$enter(this._owner);
      return true;
    } catch (error) {
      console.error('当前状态不存在,请检查是否有初始化当前状态');
      throw error;
    }
  }

  isChangeStateBreak(state: StateBase<Owner, Message>): boolean {
    return this.isInState(state.getStateType());
  }

  isInState(type: unknown): boolean {
    return !!this._currentState && this._currentState.getStateType() === type;
  }

  execute(): void {
    this._currentState?.$execute(this._owner);
    this._globalState?.$execute(this._owner);
  }

  /**
   * The change records the state being left, so reverting twice returns to the start: from b to a,
   * then to b again.
   */
  revertToPreviousState(): boolean {
    return !!this._previousState && this.changeState(this._previousState);
  }

  handleMessage(message: Message): boolean {
    return (
      !!this._currentState?.$onMessage(this._owner, message) || !!this._globalState?.$onMessage(this._owner, message)
    );
  }
}
