import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import type { MoveTeam } from '../../battle/map/MoveTeam';
import { MapEntityFSM, MapFsmState } from './MapEntityFSM';

const SIT = 'm_stand_2';

/** A player's figure. When nothing happens for a while it makes itself comfortable, and the view goes nearer to one's own. */
export class IdleRoleFSM extends MapEntityFSM {
  static readonly idleDuration = 10_000;

  protected readonly states = {
    [MapFsmState.Idle]: {
      update: () => this.stateTimer > IdleRoleFSM.idleDuration && this.ChangeState(MapFsmState.Sit),
    },
    [MapFsmState.Sit]: {
      enter: () => {
        this.entity.play(SIT);
        if (this.isSelf) GameMap.InFocus();
      },
      exit: () => {
        if (this.isSelf) GameMap.OutFocus();
      },
    },
  };

  constructor(
    entity: MapEntity,
    moveTeam: MoveTeam,
    private readonly isSelf: boolean,
  ) {
    super(entity, moveTeam);
    this.ChangeState(MapFsmState.Idle);
  }

  /** Something else is shown: the rest is over. */
  override OnUpdate(elapsed: number): void {
    const busy = this.moveTeam.moving || !this.entity.standing;
    if (!busy) super.OnUpdate(elapsed);
    else if (this.isIn(MapFsmState.Sit)) this.ChangeState(MapFsmState.Idle);
    else this.stateTimer = 0;
  }
}
