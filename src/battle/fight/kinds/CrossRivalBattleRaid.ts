import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { HalfScreenBattleRaid } from './HalfScreenBattleRaid';

/** Fight between two players on the rivals' map. Other players are notified of its start. */
export class CrossRivalBattleRaid extends HalfScreenBattleRaid {
  override readonly isFar = true;

  override OnEnter(): void {
    super.OnEnter();
    MessageCenter.ins().addListener(MessageDef.BATTLE_TURN_NUM, this.updateRound, this);
  }

  /** The main map is not visible. The rivals' map moves instead. */
  protected override moveGround(isAway: boolean): void {
    GameModules.RaidMgr.mCrossRivalRaid?.stepBack(isAway);
  }

  private updateRound(round: number): void {
    if (round !== 1) return;
    const [left, right] = [1, -1].map((position) => this.fighter(position)?.m_Info.dbid);
    dispatch('CROSS_RIVAL_PLAYER_START_FIGHT', left, right);
  }
}
