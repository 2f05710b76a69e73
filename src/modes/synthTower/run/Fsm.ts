/** A state of a machine. `args` are those of the change. */
export class FsmState<Owner> {
  OnEnter(_machine: Fsm<Owner>, ..._args: unknown[]): void {}
  OnUpdate(_machine: Fsm<Owner>, _ms: number): void {}
  OnLeave(_machine: Fsm<Owner>, _isClosing: boolean): void {}
}

export type StateClass<Owner> = new () => FsmState<Owner>;

/** A state machine. Its states are objects that live as long as the machine. */
export class Fsm<Owner> {
  private readonly states: Map<StateClass<Owner>, FsmState<Owner>>;
  private current: FsmState<Owner> | undefined;

  constructor(
    readonly owner: Owner,
    classes: readonly StateClass<Owner>[],
  ) {
    this.states = new Map(classes.map((type) => [type, new type()]));
  }

  Start(type: StateClass<Owner>, ...args: unknown[]): void {
    if (!this.current) this.enter(type, args);
  }

  /** Leaves the current state and enters another one, or the same one again. */
  ChangeState(type: StateClass<Owner>, ...args: unknown[]): void {
    if (!this.current || !this.states.has(type)) return;
    console.log(`离开${this.current.constructor.name}`);
    this.current.OnLeave(this, false);
    this.enter(type, args);
  }

  private enter(type: StateClass<Owner>, args: unknown[]): void {
    const state = this.states.get(type);
    if (!state) return;
    console.log(`进入${type.name}`);
    this.current = state;
    state.OnEnter(this, ...args);
  }

  Close(): void {
    const { current } = this;
    this.current = undefined;
    current?.OnLeave(this, true);
  }

  OnUpdate(ms: number): void {
    this.current?.OnUpdate(this, ms);
  }

  IsRunning(): boolean {
    return !!this.current;
  }

  IsStateRunning(type: StateClass<Owner>): boolean {
    return this.current instanceof type;
  }
}
