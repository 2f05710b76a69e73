import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base';
import type { ActivityNews, ActivityRecord } from '../base/BaseActivityData';
import { ACTIVATION, openSteps, type PassStep, type PassType, periodEnd, taken } from './rules';

/** Maximum time in ms between an update and the items that it includes. */
const ITEMS_FOLLOW = 200;

/** Activity pass with a period of a few days. `score` holds the points, `record` the stage. */
export class ActivityActivationData extends BaseActivityData {
  override activityType = ACTIVATION;

  /** Points that the last update has added, and its time. Some servers send it before the items that it already includes. */
  private counted = { points: 0, at: 0 };

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const points = message ? (record.score ?? 0) - this.score : 0;
    this.counted = { points: Math.max(0, points), at: Date.now() };
    super.updateActvityData(record, message);
  }

  override addScore(count: number): void {
    const { counted } = this;
    const known = Date.now() - counted.at < ITEMS_FOLLOW ? Math.min(counted.points, count) : 0;
    counted.points -= known;
    super.addScore(count - known);
  }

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
