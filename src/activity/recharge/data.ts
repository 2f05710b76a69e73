import { records } from '../../core/config/rows';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';
import { BaseActivityData } from '../base';
import { DAYS, type DayRow, TOTAL, type TotalRow } from './rules';

/**
 * Base class of events that reward payments. `score` is the amount or the number of days with a payment, `recordList` contains the claimed
 * steps, `record` is the time in ms at which the daily gift was last claimed.
 */
abstract class RechargeData extends BaseActivityData {
  abstract get daily(): Stack | undefined;

  protected get isDailyTaken(): boolean {
    return DateUtils.isSameDay(this.record, GameModules.GameServer.serverTimeMilli);
  }

  protected get hasGift(): boolean {
    return !!this.daily && !this.isDailyTaken;
  }

  /** Whether a step or the daily gift can be claimed. */
  abstract checkReceive(): boolean;
}

/** Rewards for the total payments during the event. */
export class ActivityRechargeTotalData extends RechargeData {
  override activityType = TOTAL;

  get steps(): TotalRow[] {
    return records(GameModules.Config.Activity2Config?.[this.id]);
  }

  get daily(): Stack | undefined {
    return GameModules.Config.Activity2RewardConfig?.[this.id]?.reward;
  }

  get banners(): string[] {
    return GameModules.Config.Activity2RewardConfig?.[this.id]?.banner ?? [];
  }

  checkTotalRechargeIsReceived(index: number): boolean {
    return this.recordList.includes(index);
  }

  checkTotalRechargeDailyIsReceived(): boolean {
    return this.isDailyTaken;
  }

  checkReceive(): boolean {
    const waits = ({ index, value }: TotalRow) => value <= this.score && !this.checkTotalRechargeIsReceived(index);
    return this.hasGift || this.steps.some(waits);
  }
}
BaseActivityData.Type(TOTAL)(ActivityRechargeTotalData);

/** Rewards for the number of days with a payment. */
export class ActivityRechargeTotalDayData extends RechargeData {
  override activityType = DAYS;

  get steps(): DayRow[] {
    return records(GameModules.Config.Activity3Config?.[this.id]);
  }

  get daily(): Stack | undefined {
    return GameModules.Config.Activity3RewardConfig?.[this.id]?.reward;
  }

  checkTotalDayIsReceived(day: number): boolean {
    return this.recordList.includes(day);
  }

  checkTotalDayDailyIsReceived(): boolean {
    return this.isDailyTaken;
  }

  checkReceive(): boolean {
    return this.hasGift || this.steps.some(({ day }) => day <= this.score && !this.checkTotalDayIsReceived(day));
  }
}
BaseActivityData.Type(DAYS)(ActivityRechargeTotalDayData);
