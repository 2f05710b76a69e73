import { BaseActivityData } from '../../../activity/base';
import { GameModules } from '../../../core/modules/GameModules';

const TYPE = 999;

/** A single payment gives rewards on seven days. `records` stores the payment, `score` the number of days reached. */
export class ActivityHostFirstRechargeData extends BaseActivityData {
  override activityType = TYPE;

  private get days(): number[] {
    return Object.keys(GameModules.Config.Activity999Config?.[this.id] ?? {}).map(Number);
  }

  getRechargeId(): number {
    return GameModules.Config.Activity999TypeConfig?.[this.id]?.rechargeId ?? 0;
  }

  allRewardClaimed(): boolean {
    return this.days.every((day) => this.recordList.includes(day));
  }

  canClaim(): boolean {
    return this.record > 0 && this.days.some((day) => day <= this.score && !this.recordList.includes(day));
  }
}
BaseActivityData.Type(TYPE)(ActivityHostFirstRechargeData);
