import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../../net/protocol/messages';
import { afterFight } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Deed } from '../../ui/values/deeds';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import type { SignInRow } from '../base/signIn/rules';
import {
  type DailySpecialType,
  type EventOffer,
  FIND_BACK,
  type GoodRow,
  RETURNING,
  Way,
  type WelfareRow,
} from './rows';
import { factorFor, isFound, isGroupBroken, limitOf, missedRows, type ReturnExtra } from './rules';
import { boxesLeft } from './welfarePacks';

/**
 * Base class of events that make up for missed days. `score` is the number of days, `records` contains the recoverable activities with the
 * number of recoveries, and the list contains the tasks and points that were already multiplied.
 */
abstract class MissedData extends BaseActivityData {
  /** Number of missed days compensated at once. */
  mutl = 0;

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    this.mutl = factorFor(GameModules.Config, this.activityType, this.score);
  }

  /** These rewards are additions to those of fights and other actions. Both events can add some. */
  protected override showRewards(rewards: RewardInfo): void {
    afterFight(() => GetRewardView.OpenTogether(rewards));
  }

  /** All recoverable rewards, including those that the player has not missed. */
  getWelfareConfig(): WelfareRow[] {
    return missedRows(GameModules.Config, this.activityType, this.id);
  }

  isActive(recoverId: number): boolean {
    return recoverId in this.records;
  }

  isGetReward(recoverId: number): boolean {
    const row = this.getWelfareConfig().find((one) => one.recoverId === recoverId);
    return !!row && isFound(row, this.records[recoverId]);
  }

  /** Rewards that can be recovered now. The data stays for a day after the event. */
  waiting(ways: readonly Way[]): WelfareRow[] {
    if (this.hasEnded()) return [];
    return this.getWelfareConfig().filter(
      ({ recoverId, type, giftId }) =>
        ways.includes(type) && this.isActive(recoverId) && !this.isGetReward(recoverId) && !boxesLeft(giftId),
    );
  }

  /** Current multiplier of an action or a part of it; 0 for none. */
  factorOf(deed: Deed, part = 0): number {
    const isWorthMore = this.waiting([Way.Earn]).some(({ kind }) => kind === deed) && !this.recordList.includes(part);
    return isWorthMore ? this.mutl : 0;
  }
}

/** A daily special, as its cells show it. */
export interface DailySpecial {
  /** Shop entry. */
  goodsId: number;
  type: DailySpecialType;
  buyCount: number;
  limitCount: number;
  limitType: number;
}

const IS_OVER = 30033519; // 活动已结束
const NOTHING: ReturnExtra = { refresh: 0, dailyItems: {}, buyRecords: {} };

/** Event for players who return after a long absence. */
export class ActivityBackOldData extends MissedData {
  override activityType = RETURNING;
  override extra: ReturnExtra = NOTHING;

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    this.extra = { ...NOTHING, ...record.extra };
  }

  // ---- tables

  getSignInConfig(): (SignInRow & { activityId: number })[] {
    return records(GameModules.Config.Activity56SignInConfig?.[this.id]);
  }

  private get offers(): EventOffer[] {
    return records(GameModules.Config.ActivityShopConfig?.[this.id]);
  }

  getGiftPackageConfig(): (EventOffer & { activityId: number })[] {
    return this.offers.filter(({ special }) => !special).map((offer) => ({ ...offer, activityId: this.id }));
  }

  getShopConfig(): Record<number, GoodRow | undefined> {
    return GameModules.Config.Activity56ShopConfig?.[this.id] ?? {};
  }

  // ---- available actions

  isActiveType(type: Way): boolean {
    return this.getWelfareConfig().some((row) => row.type === type && this.isActive(row.recoverId));
  }

  canSign(): boolean {
    return this.getSignInConfig().some(({ day }) => day > this.record && day <= this.getDay());
  }

  GetDailySpecialCellDataList(kind: DailySpecialType): DailySpecial[] {
    const { offers, buyRecords, mutl } = this;
    return offers
      .filter(({ special }) => special === kind)
      .map((offer) => ({
        goodsId: offer.shopId,
        type: kind,
        buyCount: this.getBuyRecordCount(offer.shopId),
        limitCount: limitOf(offer, offers, buyRecords, mutl),
        limitType: offer.limitType,
      }));
  }

  /** Whether an offer of the bundle was bought today, so that the bundle is no longer for sale. */
  IsBuyLimitGift(): boolean {
    return isGroupBroken(this.offers, this.buyRecords);
  }

  static checkWelfareCanGetMutl(kind: Deed, part?: number): number {
    return ActivityBackOldData.getActivityData()?.factorOf(kind, part) ?? 0;
  }

  // ---- choice of the server

  /** The event may have ended before the player answered. */
  private static runningId(): number {
    const id = ActivityBackOldData.getActivityData()?.id ?? 0;
    if (!id) tip(IS_OVER);
    return id;
  }

  static sendBackOldConfirm(): void {
    const id = ActivityBackOldData.runningId();
    if (id) GameModules.ActivityModel.askOnce(RequestId.returnStay, { id });
  }

  /** Requests the new server and restarts the game. The login then selects it automatically. */
  static startGotoBackNewServer(): void {
    const id = ActivityBackOldData.runningId();
    if (id) GameModules.ActivityModel.askOnce(RequestId.returnMove, { id }, {}, () => platform.reload());
  }

  static sendBackNewReceiveReward(): void {
    GameModules.ActivityModel.askOnce(RequestId.returnWelcome, {}, {}, ({ rewardInfo }) =>
      GetRewardView.Open(rewardInfo),
    );
  }
}
BaseActivityData.Type(RETURNING)(ActivityBackOldData);

/** Recovery of rewards after a few missed days. */
export class ActivityBackOldRewardFindBackData extends MissedData {
  override activityType = FIND_BACK;

  checkTypeHaveRedPoint(tab: Way): boolean {
    return this.waiting([tab]).length > 0;
  }

  static checkWelfareCanGetReward(kind: Deed, part?: number): number {
    return ActivityBackOldRewardFindBackData.getActivityData()?.factorOf(kind, part) ?? 0;
  }
}
BaseActivityData.Type(FIND_BACK)(ActivityBackOldRewardFindBackData);
