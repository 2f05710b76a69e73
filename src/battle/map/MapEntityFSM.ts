import type { MapEntity } from '../entity/MapEntity';
import type { MoveTeam } from './teams/MoveTeam';

export enum MapFsmState {
  Move = 1,
  Idle,
  Bron,
  Dead,
  Attack,
  IdleFight,
  Interact,
  Battle,
  Stun,
  Sit,
}

interface Doing {
  enter?(): void;
  update?(): void;
  exit?(): void;
}

/** State machine of a character on a map. Purely visual. */
export abstract class MapEntityFSM {
  /** Time in the current state in ms. */
  protected stateTimer = 0;
  private current: MapFsmState | undefined;
  protected abstract readonly states: Partial<Record<MapFsmState, Doing>>;

  constructor(
    readonly entity: MapEntity,
    protected readonly moveTeam: MoveTeam,
  ) {}

  GetCurState(): MapFsmState | undefined {
    return this.current;
  }

  protected isIn(...states: MapFsmState[]): boolean {
    return this.current !== undefined && states.includes(this.current);
  }

  /** Another character on the map; undefined if it is gone. */
  protected find(handle: string): MapEntity | undefined {
    return this.entity.mRaid?.GetEntity(handle);
  }

  ChangeState(state: MapFsmState): void {
    const before = this.current;
    this.current = undefined;
    if (before !== undefined) this.states[before]?.exit?.();
    this.current = state;
    this.stateTimer = 0;
    this.states[state]?.enter?.();
  }

  OnUpdate(elapsed: number): void {
    this.stateTimer += elapsed;
    if (this.current !== undefined) this.states[this.current]?.update?.();
  }

  Dispose(): void {}
}
