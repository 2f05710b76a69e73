/*
 * Runs healing in phases driven by update(). Resting in the camp sends a start request, the time
 * in the reply switches healing on, and timed steps then raise the health locally. Full health,
 * leaving the camp or an outside call leads to end(), which resets the phases.
 */
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameModules } from '../../../core/modules/GameModules';
import { GameServer } from '../../../net/clock/GameServer';

/** Frames without movement before healing starts, and ms per healing step. */
const [RESTS, SECOND] = [60, 1000];
const FULL = 10_000;

/** Heals a player who stands still in the camp, once per second. */
export class Healing {
  IsHealing = false;
  NextHealingTime = 0;
  private _isSendStartHealing = false;
  private _safeAreaTime = 0;

  constructor(private readonly scene: { GetMyTeam(): { isMoving: boolean } | undefined }) {}

  update(role: MapEntity, isSafe: boolean): void {
    const { Hp = FULL } = role.m_Info;
    if (!isSafe) {
      this._safeAreaTime = 0;
      if (this._isSendStartHealing) this.end();
    } else if (this.IsHealing) this.heal(role, Hp);
    else if (!this._isSendStartHealing && Hp < FULL && !this.scene.GetMyTeam()?.isMoving) this.rest(role);
  }

  private rest(role: MapEntity): void {
    const { DungeonRaidModel: model, Config } = GameModules;
    if (model.getPkVal() >= (Config.DungeonBaseConfig?.sinBoardThreshold ?? 0)) return;
    // The request goes out on the 61st counted call.
    if (++this._safeAreaTime <= RESTS) return;
    this._safeAreaTime = 0;
    this._isSendStartHealing = true;
    const begin = (time: number) => {
      // The reply may come after end() and is then ignored, or healing would run without an open
      // request.
      if (this._isSendStartHealing) Object.assign(this, { IsHealing: true, NextHealingTime: time });
    };
    model.sendStartHealing(role, begin, () => {
      this._isSendStartHealing = false;
    });
  }

  private heal(role: MapEntity, health: number): void {
    if (health >= FULL) {
      role.HideBloodBar();
      this.end();
      return;
    }
    if (GameServer.serverTimeMilli < this.NextHealingTime + SECOND) return;
    // Counts from the planned time, not from now, so delays do not add up: 5000 becomes 6000 even
    // if this runs at 6200.
    this.NextHealingTime += SECOND;
    const [, share] = GameModules.Config.DungeonBaseConfig?.hpRecover ?? [0, 0];
    role.m_Info.Hp = Math.min(FULL, health + share);
    role.SetHpBarValue(role.m_Info.Hp, FULL);
    role.playRecoverEff();
  }

  /**
   * Notifies the server only after a start request, so repeated calls send nothing more.
   */
  end(): void {
    if (this._isSendStartHealing) GameModules.DungeonRaidModel.sendStopHealing();
    Object.assign(this, { IsHealing: false, NextHealingTime: 0, _isSendStartHealing: false });
  }
}
