/*
 * Lets a monster alternate between pauses and short walks around a fixed spawn point. Idle waits
 * for a random time and starts Move, which returns to Idle on arrival. Battle and Stun have no
 * update here, so another ChangeState must end them.
 */
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameMap } from '../../../battle/map/GameMap';
import { MapEntityFSM, MapFsmState } from '../../../battle/map/MapEntityFSM';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import type { XY } from '../../../core/random/MathUtils';

const REST = 3000;
/** Maximum distance in px from the spawn point. */
const WANDER = 50;
const STUN = 8;
const TRIES = 6;

/** State machine of a dungeon monster: wanders, fights, or lies defeated. */
export class DungeonMonsterFSM extends MapEntityFSM {
  private stopDura = 0;

  constructor(
    entity: MapEntity,
    team: MoveTeam,
    private readonly bronPos: XY,
  ) {
    super(entity, team);
    // The state table is a field that is filled only after super() returns, so the first state
    // cannot be entered earlier.
    this.ChangeState(MapFsmState.Idle);
  }

  protected readonly states = {
    [MapFsmState.Idle]: {
      enter: () => {
        this.stopDura = REST * Math.random();
        this.stand();
      },
      update: () => this.stateTimer > this.stopDura && this.ChangeState(MapFsmState.Move),
    },
    [MapFsmState.Move]: { enter: () => this.wander(), exit: () => this.moveTeam.StopMove() },
    [MapFsmState.Battle]: { enter: () => this.stand() },
    [MapFsmState.Stun]: { enter: () => this.entity.UpdateAction(STUN, true) },
  };

  private stand(): void {
    this.entity.UpdateAction(this.entity.m_Info.standClip ?? 1, true);
  }

  private wander(): void {
    const place = this.freePlace();
    const { mSpeedBuff = 1 } = this.entity.m_Info;
    // A late arrival must not pull the monster out of a fight back to Idle.
    const arrived = () => this.isIn(MapFsmState.Move) && this.ChangeState(MapFsmState.Idle);
    this.moveTeam.MoveTo(MoveTeam.NONE_ORDER_2, place.x, place.y, 0, false, mSpeedBuff, true, arrived);
    // Move has no update, so a walk that did not start would leave the monster in this state.
    if (!this.moveTeam.isMoving) this.ChangeState(MapFsmState.Idle);
  }

  private freePlace(): XY {
    const { x, y } = this.bronPos;
    for (let i = 0; i < TRIES; i++) {
      // The limit applies per axis: a random value of 0.75 gives an offset of 25 px.
      const place = { x: x + (2 * Math.random() - 1) * WANDER, y: y + (2 * Math.random() - 1) * WANDER };
      const { X, Y } = GameMap.PosToCell(place.x, place.y);
      if (GameMap.checkWalkable(X, Y)) return place;
    }
    return { x, y };
  }
}
