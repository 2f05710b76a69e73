import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base/BaseActivityData';
import { ActivitySignInData } from '../base/signIn';
import { type DayRow, WEEK } from './rows';

/** Rewards for each day of the season. Days count by date, so absent players lose none. */
export class ActivitySeasonalWeekRewardData extends ActivitySignInData {
  override activityType = WEEK;

  getNowDay(): number {
    return this.getDay();
  }

  override getWeekRewardSignInDays(): number {
    return this.getNowDay();
  }

  /** The next day with an important reward; the last one if all were claimed. */
  getNextMaxReward(): DayRow | undefined {
    const great = records(GameModules.Config.Activity47Config?.[this.id]).filter(({ show }) => show);
    return great.find(({ day }) => day > this.getWeekRewardReceiveDays()) ?? great.at(-1);
  }
}
BaseActivityData.Type(WEEK)(ActivitySeasonalWeekRewardData);
