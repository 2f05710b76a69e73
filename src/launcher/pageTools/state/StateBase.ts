/** One way in which an owner can behave. */
export class StateBase<Owner = unknown, Message = unknown> {
  constructor(readonly stateType?: unknown) {}

  getStateType(): unknown {
    return this.stateType;
  }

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

  /** True when the message is dealt with. */
  protected onMessage(_owner: Owner, _message: Message): boolean {
    return false;
  }
}
