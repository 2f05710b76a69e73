import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { tasksWait } from '../../../ui/tasks/TaskList';
import { ActivityModel } from '../ActivityModel';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../BaseActivityData';
import { dueRewards, hasSide, highestOf, isTaken, levelAt, PassRewardType, type PassSettings } from './rules';

const { Free, Sueper, Top } = PassRewardType;

/**
 * Activity with a pass. `score` holds the credit, `records` the claimed rewards by level. Derived classes define the columns of their
 * tables.
 */
export abstract class ActivityPassData extends BaseActivityData {
  static readonly MODULE_SCORE = 0;
  static readonly MODULE_REWARD = 1;
  static readonly MODULE_BUY = 2;
  static readonly MODULE_BUY_EXP = 2;
  maxLv = 0;
  /** Payments that the server may confirm only with a later update. */
  private readonly paid = new Set<number>();

  abstract get pass(): PassSettings | undefined;

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    const rewardInfo = message?.rewardInfo;
    // After the end, the server sends what was not claimed by letter.
    const isOver = !!record.endTime && record.endTime <= GameModules.GameServer.serverTimeMilli;
    const hasNews = !!this.id && !isOver;
    const gain = rewardInfo && hasNews ? this.gainOf(record) : [];
    if (hasNews && !rewardInfo) this.CheckNewData({ ...message, data: record });
    // Credit gained together with rewards is shown in the same window.
    const items = [...gain, ...(rewardInfo?.items ?? [])];
    // The list at login is complete.
    if (!message || this.isNewRun(record)) this.paid.clear();
    super.updateActvityData(record, gain.length ? { ...message!, rewardInfo: { ...rewardInfo, items } } : message);
    for (const payId of this.paid) this.buyRecords[payId] ||= 1;
    this.UpdateWarOrderMaxLv();
  }

  /** Shows new credit if the server has sent no rewards with it. */
  CheckNewData({ data }: ActivityNews): void {
    GetRewardView.OpenWithItems(this.gainOf(data));
  }

  protected gainOf({ score = 0 }: ActivityRecord): Stack[] {
    return score > this.score ? [{ id: this.GetCreditId(), count: score - this.score }] : [];
  }

  UpdateWarOrderMaxLv(): void {
    this.maxLv = highestOf(this.pass?.levels ?? {});
  }

  GetWarOrderLvInfo(): ReturnType<typeof levelAt> {
    return levelAt(this.pass?.levels ?? {}, this.score);
  }

  GetWarOrderLv(): number {
    return this.GetWarOrderLvInfo().lv;
  }

  GetWarOrderMaxLv(): number {
    return this.maxLv;
  }

  GetCreditId(): number {
    return this.pass?.creditId ?? 0;
  }

  IsRecievedFreeReward = (level: number): boolean => isTaken(this, level, Free);
  IsRecievedSuperReward = (level: number): boolean => isTaken(this, level, Sueper);
  IsRecievedTopReward = (level: number): boolean => isTaken(this, level, Top);

  hasSide = (side: PassRewardType): boolean => !!this.pass && hasSide(this.pass, this, side);
  IsUnlockSuperWarOrder = (): boolean => this.hasSide(Sueper);
  IsUnlockTopWarOrder = (): boolean => this.hasSide(Top);

  /** A task is done, and its credit waits. */
  isCanRecieveCredit(): boolean {
    return tasksWait(ActivityModel.getActivityTaskType(this.id));
  }

  isCanRecieveReward(): boolean {
    return !!this.pass && dueRewards(this.pass, this).length > 0;
  }

  /** False after the end, when the windows no longer open. */
  CheckRedPoint(): boolean {
    if (!this.checkActivityAvailable() || this.hasEnded()) return false;
    return this.isCanRecieveCredit() || this.isCanRecieveReward();
  }

  /** Whether a payment unlocks a side of the pass. */
  isPassPayment(payId: number): boolean {
    return !!this.pass && [this.pass.payId, this.pass.advancedPayId].includes(payId);
  }

  override onPaid(payId: number): void {
    if (!this.isPassPayment(payId)) return;
    this.paid.add(payId);
    this.buyRecords[payId] ||= 1;
  }

  /** Claims all available rewards. */
  sendPassReward(): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, ActivityPassData.MODULE_REWARD, 0, 0);
  }
}
