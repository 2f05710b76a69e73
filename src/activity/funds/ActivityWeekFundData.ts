import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { dayOfEvent } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { BaseActivityData } from '../base';
import { WEEK_FUND, type WeekFundDay, type WeekFundRow } from './rules';

/** Key that marks the icon until the player has opened the window today, if he does not own the fund. */
const SEEN = 'WeekFund';

/** A single payment gives a reward for each day of a week, including past days. `recordList` contains the claimed ones. */
export class ActivityWeekFundData extends BaseActivityData {
  override activityType = WEEK_FUND;

  get row(): WeekFundRow | undefined {
    return GameModules.Config.Activity13TypeConfig?.[this.id];
  }

  get days(): WeekFundDay[] {
    return records(GameModules.Config.Activity13Config?.[this.id]);
  }

  /** The shop entry of the fund. */
  getWeekFundGoodsId(): number {
    return records(GameModules.Config.ActivityShopConfig?.[this.id])[0]?.shopId ?? 0;
  }

  isBuyWeekFund(): boolean {
    return this.getBuyRecordCount(this.getWeekFundGoodsId()) > 0;
  }

  getOpenDay(): number {
    return dayOfEvent(this.startTime, GameModules.GameServer.serverTimeMilli);
  }

  isRecieveReward(index: number): boolean {
    return this.recordList.includes(index);
  }

  /** Whether the reward of a day is available to owners of the fund. */
  isDayOpen(index: number): boolean {
    return index <= this.getOpenDay() && !this.isRecieveReward(index);
  }

  checkReceive(): boolean {
    return this.isBuyWeekFund() && this.days.some(({ index }) => this.isDayOpen(index));
  }

  isShowRedPoint(): boolean {
    return !this.isBuyWeekFund() && GameModules.TemporaryRecordsModel.checkSameDayRecord(SEEN);
  }

  setRedPointCheck(): void {
    if (!this.isShowRedPoint()) return;
    GameModules.TemporaryRecordsModel.setSameDayRecord(SEEN);
    dispatch(MessageDef.ACTIVITY_WEEK_FUND_READ_RED);
  }
}
BaseActivityData.Type(WEEK_FUND)(ActivityWeekFundData);
