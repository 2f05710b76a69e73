/*
 * Shows the days of the season and, in a cell of its own, the next special reward. While attached,
 * the component refreshes on three messages; detaching removes the listeners and forgets the
 * scroll state, so the next attachment scrolls again.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component } from '../../engine';
import { daysOf, SignInDayItem } from '../base/signIn';
import { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
import { WEEK } from './rows';

export interface SeasonalWeekRewardCell extends SeasonalWeekRewardCellSkin {}
export class SeasonalWeekRewardCell extends SignInDayItem {}

export interface SeasonalWeekReward extends SeasonalWeekRewardSkin {}
/** Days of the season, and the next special reward. */
export class SeasonalWeekReward extends Component {
  /** Number of claimed days for which the list was scrolled. */
  private shown = -1;

  /** The data stays for a day after the end. */
  static isOpen = (): boolean => ActivitySeasonalWeekRewardData.getActivityData()?.hasEnded() === false;

  /**
   * The order matters: isOpen is false when there is no data, so the assertion after it holds.
   */
  static checkShowRedPoint = (): boolean =>
    SeasonalWeekReward.isOpen() && ActivitySeasonalWeekRewardData.getActivityData()!.canSign();

  protected override attached(): void {
    super.attached();
    const { ACTIVITY_INFO_UPDATE_TYPE, ACTIVITY_INIT_DATA, PLAYER_DAY_UPDATE } = MessageDef;
    const changes = [`${ACTIVITY_INFO_UPDATE_TYPE}${WEEK}`, ACTIVITY_INIT_DATA, PLAYER_DAY_UPDATE];
    for (const change of changes) MessageCenter.ins().addListener(change, this.refresh, this);
    this.refresh();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    this.shown = -1;
  }

  refresh(): void {
    const data = ActivitySeasonalWeekRewardData.getActivityData();
    if (!data) return;
    const days = daysOf(data);
    this.list.updateData(days);
    const next = data.getNextMaxReward()?.day;
    // Falls back to the first day when no special reward is ahead.
    this.curCell.data = days.find(({ day }) => day === next) ?? days[0];
    const taken = data.getWeekRewardReceiveDays();
    // Scrolls only when the number of claimed days has changed, so other updates do not move the
    // list under the player. Five claimed days lead to index 4, none to index 0.
    if (taken !== this.shown) this.list.moveToIndex(Math.max(0, taken - 1));
    this.shown = taken;
  }
}
