/*
 * Draws one day of a sign-in calendar and turns taps into claims. The base class fills the cell
 * from a SignInDay and picks its look from the state; each subclass sends the claim for its own
 * calendar. On Douyin, claiming can also fetch a coupon from the host, which is then reported to
 * the game's server.
 */
import { GameModules } from '../../core/modules/GameModules';
import { StringUtils } from '../../core/text/StringUtils';
import { say } from '../../core/text/say';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { tt } from '../../launcher/host/tt';
import { HttpLogic } from '../../net/http/HttpLogic';
import type { SignInDay } from './calendars';
import { on } from './HostWindow';

/**
 * Indexed by SignInDayState, so the order must match that enum: state 1 gives 'recieve', state 3
 * gives 'desktop'.
 */
const LOOKS = ['wait', 'recieve', 'finish', 'desktop'];

export interface SignInCell extends GuideTTSignInCellSkin {}
/** A day in the calendar of daily rewards. */
export abstract class SignInCell extends ItemRenderer<SignInDay> {
  constructor() {
    super();
    this.skinName = 'GuideTTSignInCellSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads the data at the time of the tap, and ignores taps on a cell without a day.
    this.recieveBtn.addClickEvent(() => this.data && this.claim());
    this.desktopBtn.addClickEvent(this.goToDesktop, this);
  }

  protected override dataChanged(): void {
    const { day, rewards, state } = this.data;
    this.nameLabel.text = say('第{0}天登录可领取', StringUtils.changeToCN(day));
    this.rewardList.updateData(rewards);
    this.currentState = LOOKS[state];
  }

  protected abstract claim(): void;
  protected goToDesktop(): void {}
}

/** Some hosts give an additional coupon to players who open the game from the side bar. */
function takeCoupon(): void {
  if (on('alipay')) platform.reportCustomEvent?.('revisit_prize_receive', {});
  if (!on('douyin')) return;
  tt()?.receiveCoupon?.({
    activityId: AppInfo.params.ttActivityId,
    success: ({ couponInfo }) => couponInfo && HttpLogic.getInst().ttConsumeCoupon(couponInfo.couponId),
  });
}

export class GuideTTSignInCell extends SignInCell {
  protected claim(): void {
    const { FuliModel: model } = GameModules;
    // The coupon is taken in a callback, not at the tap: a second tap on the same day may wait its
    // turn and then find the day claimed, and must not bring another coupon.
    model.requestTTSignInReward(this.data.day, () => model.isTTSideJoin() && takeCoupon());
  }
}

export class GuideZFBSignInCell extends SignInCell {
  protected claim(): void {
    GameModules.FuliModel.requestZFBSignInReward(this.data.day);
  }

  protected override goToDesktop(): void {
    if (on('alipay')) platform.addDesktopShortCut?.();
    else platform.installShortcut?.();
  }
}
