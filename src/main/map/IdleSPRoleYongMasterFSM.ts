import { BattleRoleEntity } from '../../battle/entity/BattleEntity';
import { Act } from '../../battle/entity/MapEntity';
import { MapFsmState } from '../../battle/map/MapEntityFSM';
import { IdleSPRoleFSM } from './IdleSPRoleFSM';

const TURN_AFTER = 1500;

/** Variant for an outfit that is shown from behind while idle. */
export class IdleSPRoleYongMasterFSM extends IdleSPRoleFSM {
  private turned = false;

  protected override wait(): void {
    // The idle time starts again after each movement and fight.
    if (this.stateTimer <= TURN_AFTER) this.turned = false;
    else if (!this.turned) {
      this.turned = true;
      void this.entity.playOnce('m_turn_back_1').then(() => this.isTurning && this.standTurned());
    }
    super.wait();
  }

  /** False if the player has moved, rested or changed clothes meanwhile. */
  private get isTurning(): boolean {
    return this.isIn(MapFsmState.Idle) && !this.isBusy && this.stateTimer > TURN_AFTER;
  }

  override Dispose(): void {
    if (this.isTurning) this.entity.play(Act.Stand);
    this.stateTimer = 0;
    super.Dispose();
  }

  /** The weapon is not turned with the body. */
  private standTurned(): void {
    const { entity } = this;
    entity.play('m_stand_back_1');
    if (entity.m_Model instanceof BattleRoleEntity)
      entity.m_Model.mHeroBody.wuqiModel?.setAnimation(0, 'm_stand_1', true);
  }
}
