import { BattleRoleEntity } from '../../battle/entity/BattleEntity';
import { MapFsmState } from '../../battle/map/MapEntityFSM';
import { IdleSPRoleFSM } from './IdleSPRoleFSM';

const TURN_AFTER = 1500;

/** Variant for an outfit that is shown from behind while idle. */
export class IdleSPRoleYongMasterFSM extends IdleSPRoleFSM {
  private turned = false;

  protected override rest(): void {
    this.turned = false;
    this.entity.play('m_stand_1');
  }

  protected override wait(): void {
    if (!this.turned && this.stateTimer > TURN_AFTER) {
      this.turned = true;
      void this.entity.playOnce('m_turn_back_1').then(() => this.isIn(MapFsmState.Idle) && this.standTurned());
    }
    super.wait();
  }

  /** The weapon is not turned with the body. */
  private standTurned(): void {
    const { entity } = this;
    entity.play('m_stand_back_1');
    if (entity.m_Model instanceof BattleRoleEntity)
      entity.m_Model.mHeroBody.wuqiModel?.setAnimation(0, 'm_stand_1', true);
  }
}
