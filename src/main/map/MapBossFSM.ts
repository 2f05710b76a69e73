/*
 * Drives a boss through two states: Idle, in which it stands and flinches when hurt, and Dead, in
 * which it falls, lies until stateTimer passes LIES, fades out and leaves the raid. SetTarget only
 * puts it into Idle, whatever the target.
 */
import { Act } from '../../battle/entity/MapEntity';
import type { Foe } from '../../battle/idle/FightGround';
import { MapEntityFSM, MapFsmState } from '../../battle/map/MapEntityFSM';

const LIES = 2000;

/** State machine of a boss: stays in place and does not respawn. */
export class MapBossFSM extends MapEntityFSM implements Foe {
  private fading = false;

  protected readonly states = {
    [MapFsmState.Idle]: { enter: () => this.entity.play(Act.Stand) },
    [MapFsmState.Dead]: { enter: () => this.fall(), update: () => this.stateTimer > LIES && this.vanish() },
  };

  SetTarget(): void {
    this.ChangeState(MapFsmState.Idle);
  }

  OnHurt(): void {
    if (!this.isIn(MapFsmState.Idle)) return;
    void this.entity.playOnce(Act.Hurt).then(() => this.isIn(MapFsmState.Idle) && this.entity.play(Act.Stand));
  }

  die(): void {
    this.ChangeState(MapFsmState.Dead);
  }

  private fall(): void {
    this.entity.canAttacked = false;
    this.entity.SetHpBarValue(0, 1);
    void this.entity.playOnce(Act.Die);
  }

  private vanish(): void {
    // The Dead update keeps calling this while the fade lasts, so the flag keeps the fade from
    // starting again.
    if (this.fading) return;
    this.fading = true;
    const { entity } = this;
    entity.fade(0, () => entity.mRaid?.RemoveEntity(entity.GetHandle()));
  }
}
