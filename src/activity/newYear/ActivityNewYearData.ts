import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { isOpen } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { boxState, evenPage, type ScoreBox } from '../base/milestones';
import type { Drawn } from './messages';
import { Count, type DailyRow, FESTIVAL, type FestivalRow, type TaskRow } from './rows';
import { dailyRows, isDailyTaken, taskRows } from './rules';

/**
 * New Year fair with a drum that gives random gifts, and daily tasks. `score` counts the draws, `recordList` contains the claimed rewards for
 * them, `records` the counters in `Count`.
 */
export class ActivityNewYearData extends BaseActivityData {
  override activityType = FESTIVAL;
  /** The last draw has won the limited prize. */
  isSpReward = false;
  /** Rewards of a draw not shown yet. */
  private unseen: Stack[] = [];

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    dispatch(MessageDef.NEWYEAR_DATA_UPDATE);
  }

  /** The drum window shows the rewards after its animation. If it is closed, shows them immediately. */
  onActivityFestivalDraw(drawn: Drawn): void {
    const before = this.getSpRewardCount();
    this.records = drawn.records;
    this.isSpReward = this.getSpRewardCount() > before;
    this.score = drawn.score;
    this.record = drawn.record;
    this.showDrawn();
    this.unseen = drawn.rewards;
    dispatch(MessageDef.NEWYEAR_DRAW_UPDATE, drawn);
    if (!isOpen('NewYearDrawPanel')) this.showDrawn();
  }

  /** Shows the rewards of the last draw, unless this was already done. */
  showDrawn(): void {
    const rewards = this.unseen;
    this.unseen = [];
    if (rewards.length) GetRewardView.OpenWithItems(rewards, null, false);
  }

  // ---- tables

  override getConfig(): FestivalRow | undefined {
    return GameModules.Config.Activity43Config?.[this.id];
  }

  getTaskConfig(): TaskRow[] {
    return taskRows(GameModules.Config, this.id);
  }

  getTaskRewardConfig(): DailyRow[] {
    return dailyRows(GameModules.Config, this.id);
  }

  // ---- counters

  /** The number of the next draw since the last great prize. */
  getDrawCount(): number {
    return this.getRecordsCount(Count.Draw) || 1;
  }

  getSpRewardCount(): number {
    return this.getRecordsCount(Count.Limited);
  }

  getDailyScore(): number {
    return this.getRecordsCount(Count.Points);
  }

  checkDailyScoreRewardReceive(id: number): boolean {
    return isDailyTaken(this.getRecordsCount(Count.Taken), id);
  }

  /** The page of score rewards with the first unclaimed one. */
  getBoxReward(): ScoreBox[] {
    return evenPage(this.id, (score) => boxState(this, score));
  }
}
BaseActivityData.Type<ActivityNewYearData>(FESTIVAL, {
  newYearDraw: (data, drawn) => data.onActivityFestivalDraw(drawn),
})(ActivityNewYearData);
