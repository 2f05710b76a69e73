/*
 * Offers the pass of the season for sale, or shows that the player owns it. One shop entry, found
 * through `payId`, supplies the rewards, the price and the purchase. A tap on the button starts a
 * recharge; when the model later announces the active pass, the view redraws in its owned state
 * with a countdown to the end of the season.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CountDownLabel } from '../../../ui/progress';
import type { Stack } from '../../../ui/rows';
import { HorseRaceMessageDef } from '../events';
import { isRankedNow } from './open';

const LINES = [20075014, 20075015, 20075070]; // · 每天第一次打开赛场，都能领取马蹄金 / · 每天有{0}份押注，输了也不扣分 / · 输掉比赛时，不会掉出当前段位
const OWNED = 20075071; // 骑士令已生效

export interface HorseRaceVIPCardView extends HorseRaceVIPCardViewSkin {}
/** The VIP card for one season: immediate and daily rewards, and protection against losses. */
export class HorseRaceVIPCardView extends BaseEuiView {
  static checkShowRedPoint = (): boolean => isRankedNow() && GameModules.HorseRaceModel.canReceivedVIPReward;

  /** The card would be worthless at the end of its season. */
  static override openCheck(showTip: unknown = true): boolean {
    const { isSeasonOver } = GameModules.HorseRaceModel;
    // The tip is left out only for an explicit `false`; other arguments show it.
    if (isSeasonOver && showTip !== false) tip(() => say('本赛季已经结束'));
    return !isSeasonOver;
  }

  protected override initUI(): void {
    this._AddClick(this.buyBtn, this.onBuyBtnClick);
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_VIP_ACTIVE, () => this.UpdateViewUI());
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_VIP_REWARD, () => this.UpdateViewUI());
    this.UpdateViewUI();
  }

  private get offer() {
    const { HorseRaceBaseConfig: base, ShopConfig } = GameModules.Config;
    // Undefined while either table lacks the entry, so users of `offer` must allow for that.
    return ShopConfig?.[base?.payId ?? 0];
  }

  UpdateViewUI(): void {
    const { isVIP, EndRankTime } = GameModules.HorseRaceModel;
    const { offer } = this;
    const { privilegeDailyProtectTimes: keeps = 0 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    // Keeps at most the first stack of a list.
    const show = ([thing]: readonly Stack[] = []) => (thing ? [thing] : []);
    this.nowList.updateData(show(offer?.rewards));
    this.dailyList.updateData(show(offer?.extraRewards));
    // The number goes to all three texts, but just the second has a place for it.
    for (const [i, label] of [this.line1Lab, this.line2Lab, this.line3Lab].entries())
      label.text = text(LINES[i], keeps);
    this.ownedLab.text = text(OWNED);
    this.currentState = isVIP ? 'owned' : 'offered';
    // The countdown belongs to the owned state, so an offer returns before it.
    if (!isVIP) {
      this.buyBtn.setPriceById(offer?.payId ?? 0);
      return;
    }
    this.countDown.SetEndMilliTime(EndRankTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.countDown.SetCallbackFunc(this.CloseSelf, this);
  }

  private onBuyBtnClick(): void {
    // Checked again at the tap, because the season can end while the window is open.
    if (!HorseRaceVIPCardView.openCheck()) return;
    const { offer } = this;
    if (offer?.payId) GameModules.RechargeModel?.sendRecharge(offer.payId);
  }
}
