/*
 * Turns configuration and the player's stored progress into claimable login gifts, and shows them
 * in a main window and an offer window. The data class answers what is reached, bought and
 * claimed; the main window draws one track step for each day from these answers. A tap on a step
 * claims, or opens the offer if the side is locked. The red point goes through `openSides` from
 * the rules, while the track combines the single checks itself, so a change to the claim
 * conditions has to reach both.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { firstStepOf, type TrackStep } from '../../ui/progress/TrackRow';
import { openOffer, openWindow } from '../../ui/windows';
import { BaseActivityData } from '../base';
import { eventWindow } from '../base/eventWindow';
import { allOf, type Offer, offerWindow } from '../base/passes/OfferWindow';
import { LOGIN, type LoginDay, openSides, Side } from './rules';

const DAY = 30033500; // 第{0}天
const HELP = 51;
const OFFER_DELAY = 500;

/**
 * Gifts for each login day, with more after a single payment. `score` counts the days, `records` contains the claimed sides of each day (bits
 * of `Side`), `recordList` the payment.
 */
export class ActivityLoginPrivilegesData extends BaseActivityData {
  override activityType = LOGIN;

  private get row() {
    return GameModules.Config.Activity9TypeConfig?.[this.id];
  }

  get days(): LoginDay[] {
    return records(GameModules.Config.Activity9Config?.[this.id]);
  }

  getPayId(): number | undefined {
    return this.row?.rechargeId;
  }

  checkIsBuyPrivileges(): boolean {
    return this.recordList.includes(this.getPayId() ?? 0);
  }

  getShowType(): number {
    return this.row?.show ?? 1;
  }

  /** Skin state of the current season. */
  getShowCurrentState(): string {
    // `show` counts from 1: 2 reads index 1 and gives 'springFestival'. Numbers outside 1 to 3
    // fall back to 'normal'.
    return ['normal', 'springFestival', 'springOuting'][this.getShowType() - 1] ?? 'normal';
  }

  checkDayOpen(day: number): boolean {
    return this.score >= day;
  }

  checkIsReceivedFree(day: number): boolean {
    // Tests one bit of the day's record. A record of 2 has only the paid side claimed: 2 & 1 is 0,
    // so the free side is still open.
    return !!(this.getRecordsCount(day) & Side.Free);
  }

  checkIsReceivedPrivileges(day: number): boolean {
    return !!(this.getRecordsCount(day) & Side.Paid);
  }

  isHaveReward(day: number): boolean {
    const row = this.days.find((one) => one.day === day);
    // A day without a record passes undefined, which the default in `openSides` turns into 0, so
    // nothing counts as claimed. With a score of 2, a record of 1 and a purchase, day 2 has only
    // its paid side left.
    return !!row && openSides(row, this.score, this.records[day], this.checkIsBuyPrivileges()).length > 0;
  }
}
BaseActivityData.Type(LOGIN)(ActivityLoginPrivilegesData);

export interface LoginPrivilegesMainWin extends LoginPrivilegesMainWinSkin {}
export class LoginPrivilegesMainWin extends eventWindow<ActivityLoginPrivilegesData>({
  type: LOGIN,
  events: ['Recharge_Info_Update'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
    this._AddClick(this.buyBtn, () => {
      const payId = this.activity?.getPayId();
      // Without a configured payment, a tap sends nothing.
      if (payId) GameModules.RechargeModel.sendRecharge(payId);
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const { activity } = this;
    if (!activity) return;
    this.list.moveToIndex(firstStepOf(this.steps(activity)));
    if (activity.checkIsBuyPrivileges() || LoginPrivilegesBuyWin.isMuted()) return;
    this.AddTimer(OFFER_DELAY, 1, () => openOffer('LoginPrivilegesBuyWin', false));
  }

  protected draw(data: ActivityLoginPrivilegesData): void {
    this.currentState = data.getShowCurrentState();
    this.list.updateData(this.steps(data));
    this.buyBtn.setPriceById(data.getPayId() ?? 0);
    Util.setIncludeInLayoutVisible(this.buyGroup, !data.checkIsBuyPrivileges());
  }

  private steps(data: ActivityLoginPrivilegesData): TrackStep[] {
    const isBought = data.checkIsBuyPrivileges();
    return data.days.map(({ day, rewards, pRewards }) => {
      const isReached = data.checkDayOpen(day);
      // An empty side is passed as already taken, in line with `openSides`, which offers no claim
      // for it.
      const free = { rewards, state: rewardState(isReached, !rewards.length || data.checkIsReceivedFree(day)) };
      const paid = {
        rewards: pRewards,
        state: rewardState(isReached && isBought, !pRewards.length || data.checkIsReceivedPrivileges(day)),
        isLocked: !isBought,
      };
      return {
        label: text(DAY, day),
        isReached,
        sides: [free, paid],
        // The request carries no day, so the tapped step does not select what is claimed.
        tap: ({ isLocked }) => void (isLocked ? openWindow('LoginPrivilegesBuyWin') : this.operate(0)),
      };
    });
  }
}

/** Total rewards of the privilege. */
export class LoginPrivilegesBuyWin extends offerWindow<ActivityLoginPrivilegesData>({ type: LOGIN }) {
  static override MUTE_KEY = 'LoginPrivilegesSameDay';

  protected override offers(data: ActivityLoginPrivilegesData): Offer[] {
    const payId = data.getPayId();
    // Without a payment there is nothing to sell, so the list of offers stays empty.
    if (!payId) return [];
    const rewards = allOf(data.days.map(({ pRewards }) => pRewards));
    return [{ name: say('登录特权'), rewards, payId, isBought: data.checkIsBuyPrivileges() }];
  }
}
