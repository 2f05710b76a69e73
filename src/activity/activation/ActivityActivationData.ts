import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base';
import { ACTIVATION, openSteps, type PassStep, type PassType, periodEnd, taken } from './rules';

/** Activity pass with a period of a few days. `score` holds the points, `record` the stage. */
export class ActivityActivationData extends BaseActivityData {
  override activityType = ACTIVATION;

  override getActivationStage(): number {
    return this.record || 1;
  }

  getTypeCfg(): PassType | undefined {
    return GameModules.Config.Activity7TypeConfig?.[this.id]?.[this.getActivationStage()];
  }

  /** Steps in ascending order. */
  getCfg(): PassStep[] {
    const steps = records(GameModules.Config.Activity7Config?.[this.id]?.[this.getActivationStage()]);
    return steps.sort((a, b) => a.param - b.param);
  }

  /** The end of the current period, or of the whole event. */
  override getActivityEndTime(): number {
    const { day } = this.getTypeCfg() ?? { day: 0 };
    const end = day && periodEnd(this.startTime, GameModules.GameServer.serverTimeMilli, day);
    return this.endTime ? Math.min(end, this.endTime) : end;
  }

  getActivationPoint(): number {
    return this.score;
  }

  addActivationScoreById(count: number): void {
    this.addScore(count);
  }

  isBuy(): boolean {
    return this.checkActivityRecharge(this.getTypeCfg()?.rechargeId ?? 0);
  }

  checkActivationIsReceived(param: number): { received: boolean; eReceived: boolean } {
    return taken(this.records[param]);
  }

  checkHaveActivationReward(): boolean {
    return openSteps(this.getCfg(), this.score, this.records, this.isBuy()).length > 0;
  }
}
BaseActivityData.Type(ACTIVATION)(ActivityActivationData);
