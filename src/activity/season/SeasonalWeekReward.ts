import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component } from '../../engine';
import { daysOf, SignInDayItem } from '../base/signIn';
import { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
import { WEEK } from './rows';

const CELL = 104;

export interface SeasonalWeekRewardCell extends SeasonalWeekRewardCellSkin {}
export class SeasonalWeekRewardCell extends SignInDayItem {}

export interface SeasonalWeekReward extends SeasonalWeekRewardSkin {}
/** Days of the season, and the next special reward. */
export class SeasonalWeekReward extends Component {
  private isBusy = false;

  static checkShowRedPoint = (): boolean => !!ActivitySeasonalWeekRewardData.getActivityData()?.canSign();

  protected override attached(): void {
    super.attached();
    const changes = [`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${WEEK}`, MessageDef.PLAYER_DAY_UPDATE];
    for (const change of changes) MessageCenter.ins().addListener(change, this.refresh, this);
    this.refresh();
    const { length = 0 } = ActivitySeasonalWeekRewardData.getActivityData()?.recordList ?? {};
    this.list.scrollH = Math.max(0, (length - 1) * CELL);
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    this.isBusy = false;
  }

  refresh(): void {
    const data = ActivitySeasonalWeekRewardData.getActivityData();
    if (!data) return;
    const days = daysOf(data, () => this.claim(data));
    this.list.updateData(days);
    const next = data.getNextMaxReward()?.day;
    this.curCell.data = days.find(({ day }) => day === next) ?? days[0];
  }

  private claim(data: ActivitySeasonalWeekRewardData): void {
    if (this.isBusy) return;
    this.isBusy = true;
    const release = (): void => {
      this.isBusy = false;
    };
    data.sendWeekReward(release, release);
  }
}
