/** A state of a state machine. */
export class StateBase<Owner = unknown, Message = unknown> {
  /**
   * Two instances with the same `stateType` count as the same state for the machine, which
   * compares it with `===`.
   */
  constructor(readonly stateType?: unknown) {}

  getStateType(): unknown {
    return this.stateType;
  }

  /**
   * The machine calls the `$` methods; subclasses override the protected hooks behind them, which
   * do nothing by default.
   */
  $enter(owner: Owner): void {
    this.onEnter(owner);
  }

  $execute(owner: Owner): void {
    this.onExecute(owner);
  }

  $exit(owner: Owner): void {
    this.onExit(owner);
  }

  $onMessage(owner: Owner, message: Message): boolean {
    return this.onMessage(owner, message);
  }

  protected onEnter(_owner: Owner): void {}
  protected onExecute(_owner: Owner): void {}
  protected onExit(_owner: Owner): void {}

  /** Returns true if the message was handled. */
  protected onMessage(_owner: Owner, _message: Message): boolean {
    return false;
  }
}
