/*
 * Runs a series of daily gifts, with more for buyers and a bonus for owners of a curio. The data
 * class compares the current event day with the last claimed days: the records under `DAILY` and
 * `CURIO` for the free gift and the bonus, and `score` for the paid gifts. The main window draws
 * from these checks and claims with one of two request codes. The preview window lists the paid
 * gifts and starts the payment. A purchase reported to the main window leads directly to the claim
 * of the paid days.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { dayOfEvent } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { showInColumns } from '../../ui/columns';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { openOffer, openWindow } from '../../ui/windows';
import { BaseActivityData } from '../base';
import { eventView, eventWindow, Guard } from '../base/eventWindow';
import { allOf } from '../base/passes/OfferWindow';
import { BLESS, BLESSED_CURIO, type BlessDay, CURIO, DAILY } from './rules';

const DAY = 30033500; // 第{0}天
const OFFER = 30033791; // 解锁祝福，已到日期的赠礼立即可领
const IS_OVER = 30033519; // 活动已结束
const HELP = 46;
const OFFER_DELAY = 500;
const COLUMNS = 5;
/** Key for showing the preview automatically once per login. */
const SEEN = 'MonthBless';
/** Request codes. */
const [TODAY, PAID_DAYS] = [0, 1];

/** Daily gift for a month, with more after a purchase. `score` is the last claimed paid day. */
export class ActivityMonthBlessData extends BaseActivityData {
  override activityType = BLESS;

  private get row() {
    return GameModules.Config.Activity24TypeConfig?.[this.id];
  }

  get days(): BlessDay[] {
    return records(GameModules.Config.Activity24Config?.[this.id]);
  }

  get paidDays(): (BlessDay & { pRewards: Stack[] })[] {
    // Drops days with a missing or empty paid list. The copy also narrows the type, so users of
    // the result can read `pRewards[0]` without a check.
    return this.days.flatMap((day) => (day.pRewards?.length ? [{ ...day, pRewards: day.pRewards }] : []));
  }

  get title(): number {
    return this.row?.title ?? 0;
  }

  get desc(): number {
    return this.row?.desc ?? 0;
  }

  getPayId(): number {
    return this.row?.rechargeId ?? 0;
  }

  checkGotPay(): boolean {
    return this.recordList.includes(this.getPayId());
  }

  getNowDay(): number {
    return dayOfEvent(this.startTime, GameModules.GameServer.serverTimeMilli);
  }

  /** Whether the event has ended, so that all of its days are reached. */
  isEndDay(): boolean {
    // With 28 rows, day 29 already counts as the end, even while the event itself is still
    // running.
    return this.hasEnded() || this.getNowDay() > this.days.length;
  }

  /** Gifts of the current day. Some days have none. */
  get today(): BlessDay | undefined {
    return this.days.find(({ index }) => index === this.getNowDay());
  }

  checkDailyReceive(): boolean {
    // The record holds the last claimed day, not a count of claims. On day 5 a record of 4 or of 2
    // makes one claim due, the one for today's row, and a record of 5 makes none.
    return !this.isEndDay() && !!this.today?.rewards.length && this.getRecordsCount(DAILY) < this.getNowDay();
  }

  checkCuriosDailyReceive(): boolean {
    // Looks only at the day, the gifts and the record. The purchase and the ownership of the curio
    // are left to the callers, as in `checkShowRedPoint`.
    return !this.isEndDay() && !!this.today?.curiosRewards?.length && this.getRecordsCount(CURIO) < this.getNowDay();
  }

  isReached(day: number): boolean {
    return this.isEndDay() || day <= this.getNowDay();
  }

  /** Whether the player can claim gifts of purchased days. */
  checkPaidReceive(): boolean {
    // `score` marks a boundary: every paid day after it that is reached is due. On day 2 with a
    // score of 0, a purchase makes days 1 and 2 due together; after the end the remaining days are
    // due as well.
    return this.checkGotPay() && this.paidDays.some(({ index }) => this.isReached(index) && index > this.score);
  }

  getAllRewardData(): Stack[] {
    return allOf(this.paidDays.map(({ pRewards }) => pRewards));
  }

  getNowRewardData(): Stack[] {
    // Ignores `score`, so for buyers the list also contains gifts of days that are already
    // claimed.
    return allOf(this.paidDays.filter(({ index }) => this.isReached(index)).map(({ pRewards }) => pRewards));
  }
}
BaseActivityData.Type(BLESS)(ActivityMonthBlessData);

interface PaidDay {
  day: number;
  reward: Stack;
  state: RewardState;
  isBought: boolean;
}

export interface MonthBlessCell extends MonthBlessCellSkin {}
/** A day's gift for buyers. */
export class MonthBlessCell extends ItemRenderer<PaidDay> {
  protected override dataChanged(): void {
    const { day, reward, state, isBought } = this.data;
    this.currentState = state;
    this.dayLab.text = text(DAY, day);
    // Covers the two cases in which the tap handler of the list has something to do: show the
    // offer before the purchase, or claim a waiting gift.
    const blockClick = !isBought || state === RewardState.Waiting;
    this.rewardItem.data = { ...reward, state, blockClick, isShake: isBought };
  }
}

/**
 * Counts as not owned while the model does not exist.
 */
const ownsCurio = (): boolean => !!GameModules.CuriosModel?.isHave(BLESSED_CURIO);

/**
 * Shared by both windows. The preview spreads it first and then sets its own guard, so the order
 * of the properties there matters.
 */
const look = { type: BLESS, guard: Guard.Quiet, events: ['Recharge_Info_Update', 'Shop_Buy_Item'] } as const;

export interface MonthBlessMain extends MonthBlessMainSkin {}
/** Stays open after the end, because bought gifts can still be claimed. */
export class MonthBlessMain extends eventWindow<ActivityMonthBlessData>({ ...look, end: 'stay' }) {
  /**
   * Static, so it works without an open window. The bonus needs all three conditions, because its
   * own check knows neither the curio nor the purchase.
   */
  static checkShowRedPoint(): boolean {
    const data = ActivityMonthBlessData.getActivityData();
    if (!data) return false;
    return (
      data.checkDailyReceive() ||
      data.checkPaidReceive() ||
      (ownsCurio() && data.checkGotPay() && data.checkCuriosDailyReceive())
    );
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
    const show = (): void => void openWindow('MonthBlessRewardShow');
    // A function instead of a value, so that each tap reads the activity of that moment and not
    // the one present when the handlers were added.
    const data = (): ActivityMonthBlessData => this.activity!;
    this._AddClick(this.showBtn, show);
    this._AddClick(this.buyBtn, () => GameModules.RechargeModel.sendRecharge(data().getPayId()));
    this._AddClick(this.dailyItem, () => {
      if (data().checkDailyReceive()) this.claimOne(TODAY);
    });
    // The bonus has no request code of its own and is claimed with the same one as the daily gift.
    // Before the purchase, a tap leads to the preview instead.
    this._AddClick(this.curioItem, () => {
      if (!data().checkGotPay()) show();
      else if (data().checkCuriosDailyReceive()) this.claimOne(TODAY);
    });
    // The tapped row plays no part: a tap on any of them asks for the paid days as a whole.
    this._AddItemClick(this.list, (_event: ItemTapEvent) => {
      if (!data().checkGotPay()) show();
      else if (data().checkPaidReceive()) this.claimOne(PAID_DAYS);
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const { activity } = this;
    if (!activity) return;
    // After a purchase, claim the missed gifts immediately.
    this.observe(MessageDef.Recharge_Info_Update, (payId?: number) => {
      // The message can report a different payment, so the claim is sent only if the number
      // matches this event's own.
      if (payId === this.activity?.getPayId()) this.claimOne(PAID_DAYS);
    });
    // Scrolls to the first paid day after the last claimed one. With paid days 1, 2 and 3 and a
    // score of 2, this is index 2. If nothing is left, `findIndex` returns -1 and the list starts
    // at the top.
    this.list.moveToIndex(
      Math.max(
        0,
        activity.paidDays.findIndex(({ index }) => index > activity.score),
      ),
    );
    const seen = GameModules.TemporaryRecordsModel;
    if (activity.checkGotPay() || activity.hasEnded() || seen.checkLoginRecord(SEEN)) return;
    // Set before the timer starts, so reopening the window during the delay does not schedule the
    // preview a second time.
    seen.setLoginRecord(SEEN, true);
    this.AddTimer(OFFER_DELAY, 1, () => openOffer('MonthBlessRewardShow'));
  }

  protected draw(data: ActivityMonthBlessData): void {
    const isBought = data.checkGotPay();
    this.commonWin.Title = text(data.title);
    this.tipLab.textFlow = parseMarkup(text(data.desc));
    const paid = data.paidDays.map(({ index, pRewards }): PaidDay => {
      const state = rewardState(data.isReached(index), data.score >= index);
      // The cell has room for one stack, so only the first is shown here. The preview window takes
      // the complete lists.
      return { day: index, reward: pRewards[0], state, isBought };
    });
    this.list.updateData(paid);
    const daily = data.today?.rewards[0];
    const more = data.today?.curiosRewards?.[0];
    Util.setIncludeInLayoutVisible(this.dailyGroup, !!daily);
    Util.setIncludeInLayoutVisible(this.curioGroup, !!more && ownsCurio());
    // The daily gift needs no purchase and is passed as open, while the bonus below is open only
    // for buyers.
    if (daily) this.dailyItem.data = this.waiting(daily, true, data.checkDailyReceive());
    if (more) this.curioItem.data = this.waiting(more, isBought, data.checkCuriosDailyReceive());
    this.buyBtn.setPriceById(data.getPayId());
    this.offerLab.textFlow = parseMarkup(text(OFFER));
    // Asks `hasEnded` and not `isEndDay`, because the latter is also true once the day number has
    // passed the last row, when the event may still be running.
    const isOffered = !isBought && !data.hasEnded();
    for (const part of [this.buyGroup, this.offerGroup]) Util.setIncludeInLayoutVisible(part, isOffered);
  }

  private waiting(reward: Stack, isOpen: boolean, waits: boolean) {
    // A gift that is not due, for example after today's claim, is passed as taken by inverting
    // `waits`.
    return { ...reward, state: rewardState(isOpen, !waits), blockClick: waits, isShake: true };
  }
}

export interface MonthBlessRewardShow extends MonthBlessRewardShowSkin {}
/** All gifts for buyers, and those available immediately. */
export class MonthBlessRewardShow extends eventView<ActivityMonthBlessData>()(BaseEuiView, {
  ...look,
  guard: Guard.Known,
  tip: IS_OVER,
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, () => GameModules.RechargeModel.sendRecharge(this.activity?.getPayId() ?? 0));
  }

  protected draw(data: ActivityMonthBlessData): void {
    const isBought = data.checkGotPay();
    showInColumns(this.allList, data.getAllRewardData(), COLUMNS);
    showInColumns(this.nowList, data.getNowRewardData(), COLUMNS);
    this.buyBtn.setPriceById(data.getPayId());
    this.currentState = isBought ? 'bought' : 'offered';
  }
}
