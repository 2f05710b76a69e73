import { Act, type MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import { MapEntityFSM, MapFsmState } from '../../battle/map/MapEntityFSM';
import type { MoveTeam } from '../../battle/map/teams/MoveTeam';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';

export const SIT = 'm_stand_2';

/** State machine of a player's figure. After some idle time it plays a resting animation, and the camera zooms in on the user's own. */
export class IdleRoleFSM extends MapEntityFSM {
  static readonly idleDuration = 10_000;

  protected readonly states = {
    [MapFsmState.Idle]: { update: () => this.wait() },
    [MapFsmState.Sit]: { enter: () => this.sit(), update: () => this.linger(), exit: () => this.rise() },
  };

  constructor(
    entity: MapEntity,
    moveTeam: MoveTeam,
    protected readonly isSelf: boolean,
  ) {
    super(entity, moveTeam);
    this.ChangeState(MapFsmState.Idle);
  }

  protected get isBusy(): boolean {
    return this.moveTeam.isMoving || !!this.entity.targetHandle;
  }

  protected wait(): void {
    if (this.stateTimer > IdleRoleFSM.idleDuration) this.ChangeState(MapFsmState.Sit);
  }

  protected sit(): void {
    this.entity.play(SIT);
    if (!this.isSelf) return;
    GameMap.InFocus();
    dispatch(MessageDef.ENTER_IDLE_STATE_2);
  }

  protected linger(): void {}

  protected rise(): void {
    if (this.isSelf) GameMap.OutFocus();
  }

  /** The next state machine of the figure, for its new clothes, expects it to stand. */
  override Dispose(): void {
    if (!this.isIn(MapFsmState.Sit)) return;
    this.ChangeState(MapFsmState.Idle);
    this.entity.play(Act.Stand);
  }

  /** Moving or fighting resets the idle time. */
  override OnUpdate(elapsed: number): void {
    if (!this.isBusy) super.OnUpdate(elapsed);
    else if (this.isIn(MapFsmState.Sit)) this.ChangeState(MapFsmState.Idle);
    else this.stateTimer = 0;
  }
}
