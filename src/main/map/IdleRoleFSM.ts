import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import { MapEntityFSM, MapFsmState } from '../../battle/map/MapEntityFSM';
import type { MoveTeam } from '../../battle/map/teams/MoveTeam';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';

export const SIT = 'm_stand_2';

/** A player's figure. When nothing happens for a while it makes itself comfortable, and the view goes nearer to one's own. */
export class IdleRoleFSM extends MapEntityFSM {
  static readonly idleDuration = 10_000;

  protected readonly states = {
    [MapFsmState.Idle]: { enter: () => this.rest(), update: () => this.wait() },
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

  protected rest(): void {}

  protected wait(): void {
    if (this.stateTimer > IdleRoleFSM.idleDuration) this.ChangeState(MapFsmState.Sit);
  }

  protected sit(): void {
    this.entity.play(SIT);
    if (!this.isSelf) return;
    GameMap.InFocus();
    MessageCenter.ins().dispatch(MessageDef.ENTER_IDLE_STATE_2);
  }

  protected linger(): void {}

  protected rise(): void {
    if (this.isSelf) GameMap.OutFocus();
  }

  /** Who walks or fights does not rest. */
  override OnUpdate(elapsed: number): void {
    const busy = this.moveTeam.isMoving || !!this.entity.targetHandle;
    if (!busy) super.OnUpdate(elapsed);
    else if (this.isIn(MapFsmState.Sit)) this.ChangeState(MapFsmState.Idle);
    else this.stateTimer = 0;
  }
}
