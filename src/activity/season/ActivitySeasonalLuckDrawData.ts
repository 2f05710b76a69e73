import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { isOpen } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { DRAW, type DrawRow, type HighPrizeRow, Step } from './rows';
import { type DrawLog, drawsLeft, type Prize, prizesOf, qualitiesOf } from './rules';

const FASHION = 10;

/** Content of a bubble. */
export interface Bubble {
  reward: Stack;
  isHaveFragment: boolean;
  quality: number;
}

/** Draws of the season. Some give a petal; enough petals start the wheel. */
export class ActivitySeasonalLuckDrawData extends BaseActivityData {
  override activityType = DRAW;
  declare extra: { drawLogs?: (Omit<DrawLog, 'count'> & { count?: number })[] } | undefined;
  readonly ONE_COUNT = 1;
  readonly TEN_COUNT = 10;
  /** Whether the last update was the result of a draw. */
  private isDrawn = false;

  /** `record` counts the draws, `score` those since the last petal, `recordList` contains the rewards offered by the wheel. */
  override updateActvityData(data: ActivityRecord, message: ActivityNews | null): void {
    const isSame = this.id > 0 && this.startTime === (data.startTime || 0);
    const drawn = isSame ? (data.record || 0) - this.record : 0;
    this.isDrawn = drawn > 0;
    super.updateActvityData(data, message);
    const items = message?.rewardInfo?.items;
    if (isSame && !drawn && items) dispatch(MessageDef.ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE, items);
    // Immediately, because the player may leave the window before the next frame.
    if (drawn > 0) MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_SEASONAL_DRAW_UPDATE, drawn);
    dispatch(MessageDef.ACTIVITY_SEASONAL_DATA_UPDATE, data);
  }

  /** The draw window has its own animation for the rewards. */
  protected override showRewards(rewards: RewardInfo): void {
    if (!this.isDrawn || !isOpen('SeasonalLuckDrawPanel')) GetRewardView.Open(rewards);
  }

  // ---- tables

  getBaseConfig(): DrawRow | undefined {
    return GameModules.Config.Activity46Config?.[this.id];
  }

  getBaseRewardConfig() {
    return GameModules.Config.Activity46BaseRewardConfig?.[this.id];
  }

  getTaskConfig(): number[] {
    return this.getBaseConfig()?.taskIds ?? [];
  }

  private prizes(): (Prize & { quality: number })[] {
    const qualities = Object.keys(this.getBaseRewardConfig() ?? {}).map(Number);
    return qualities.flatMap((quality) =>
      prizesOf(GameModules.Config, this.id, quality).map((prize) => ({ ...prize, quality })),
    );
  }

  private highRow(id: number): HighPrizeRow | undefined {
    return GameModules.Config.Activity46HighRewardConfig?.[this.id]?.[id];
  }

  getHighReward(id: number): Stack | undefined {
    return this.highRow(id)?.reward;
  }

  getNormalRewrad(id: number): Stack | null {
    return this.prizes().find((prize) => prize.id === id)?.reward ?? null;
  }

  getRewardByRewradId(id: number, isHigh: boolean): Stack | null {
    return isHigh ? (this.getHighReward(id) ?? null) : this.getNormalRewrad(id);
  }

  getBubbleRewardById(id: number, isHaveFragment: boolean): Bubble | null {
    const prize = this.prizes().find((one) => one.id === id);
    return prize ? { reward: prize.reward, isHaveFragment, quality: prize.quality } : null;
  }

  // ---- draw log

  getLogList(): DrawLog[] {
    const logs = this.extra?.drawLogs ?? [];
    return logs.map((log) => ({ ...log, count: log.count ?? 0 })).sort((a, b) => b.time - a.time);
  }

  getLastTimeLog(): DrawLog | undefined {
    return this.getLogList()[0];
  }

  // ---- the wheel

  /** Whether the player can choose a reward of the wheel now. */
  static canChoose = (): boolean => !!ActivitySeasonalLuckDrawData.getActivityData()?.isHaveToBeSelectedRewards();

  isHaveToBeSelectedRewards(): boolean {
    return this.recordList.length > 0;
  }

  getToBeSelectedRewards(): HighPrizeRow[] {
    return this.recordList.flatMap((id) => this.highRow(id) ?? []);
  }

  getToBeSelectedRewardsQuality(): number {
    return this.getToBeSelectedRewards()[0]?.quality ?? 1;
  }

  /** The qualities of the wheel with their probabilities in percent, the best first. */
  getWheel(): [quality: number, percent: number][] {
    return qualitiesOf(this.getBaseConfig()?.highRewardWeight ?? {});
  }

  checkFashionIsOwn(id: number): boolean {
    const { FashionModel, Config } = GameModules;
    return !!(Config.FashionDressConfig?.[id] ? FashionModel?.IsSuitActive(id) : FashionModel?.IsFashionActive(id));
  }

  /** Whether the player already owns a reward, which is possible only for fashion. */
  checkHighRewardIsOwn(id: number): boolean {
    const row = this.highRow(id);
    const isFashion = GameModules.Config.AssetsConfig?.[row?.reward.id ?? 0]?.type === FASHION;
    return !!row?.isHighReward && isFashion && this.checkFashionIsOwn(row.reward.id);
  }

  getFragmentCount(): number {
    return GameModules.ItemModel.GetItemCount(this.getBaseConfig()?.timePuzzleItem ?? 0);
  }

  getNetxGuaranteeCount(): number {
    const row = this.getBaseConfig();
    return row ? drawsLeft(row, this.score, this.getFragmentCount()) : 0;
  }

  // ---- requests

  /** The result arrives as a push. `failed` is called if there will be none. */
  sendDrawRequest(isTen: boolean, failed?: () => void): void {
    const count = isTen ? this.TEN_COUNT : this.ONE_COUNT;
    GameModules.ActivityModel.sendActivityOperate(this.id, Step.Draw, count, 0, null, failed);
  }

  /** Claims one of the offered rewards by its index. */
  sendSelectRequest(index: number, failed?: () => void): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, Step.Select, index, 0, null, failed);
  }
}
BaseActivityData.Type(DRAW)(ActivitySeasonalLuckDrawData);
