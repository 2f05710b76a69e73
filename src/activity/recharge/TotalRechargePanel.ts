/*
 * Shows the steps of the total payment event, a free daily gift and a banner that changes by
 * timer. Each draw builds the steps anew from the activity data, with the amount paid and a claim
 * callback, and sorts them for the list. Two banner components take turns: one shows the current
 * picture, the other slides in with the next and then hides. Both share the index `_loopIdx`,
 * which draw also uses, so an update keeps the current picture.
 */
import { chain } from '../../core/effects/chain';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, parseMarkup } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivityRechargeTotalData } from './data';
import { DAILY, STEP, TOTAL } from './rules';

const TIP = 30033563; // 活动期间累计充值达到指定金额，即可领取丰厚奖励
const YUAN = 30020235; // 元
const DOLLARS = 30020236; // 美元
const GOODS_PAGE = 1;
/**
 * Milliseconds between two banners, and the distance that a new one slides down.
 */
const [BANNER_TIME, HEIGHT] = [9000, 200];

interface Step {
  rewards: Stack[];
  value: number;
  score: number;
  received: boolean;
  claim(): void;
}

export interface TotalRechargeItem extends TotalRechargeItemSkin {}
export class TotalRechargeItem extends ItemRenderer<Step> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => openWindow('ShopMainWindow', GOODS_PAGE));
    // The callback is looked up at the tap, because the item may have received another step since
    // it was created.
    this.receiveBtn.addClickEvent(() => this.data.claim());
  }

  protected override dataChanged(): void {
    const { rewards, value, score, received } = this.data;
    const isReached = score >= value;
    const { inChina } = AppInfo;
    // Claimed is tested first, as a claimed step normally still has a sufficient score.
    this.currentState = received ? 'get' : isReached ? 'receive' : 'normal';
    // Outside China the amounts are in cents: a value of 600 is shown as 6 dollars. The progress
    // below keeps two decimals, so a score of 499 reads as 4.99.
    this.nameLab.text = inChina ? `${value}${text(YUAN)}` : `${Math.floor(value / 100)}${text(DOLLARS)}`;
    if (inChina) UIUtils.setProgressLabel(this.progressLab, score, value, 0);
    else UIUtils.setProgressLabel(this.progressLab, score / 100, value / 100, 2);
    UIUtils.ShowRedPoint(this.receiveBtn, isReached && !received);
    this.rewardList.updateData(rewards);
  }
}

export interface TotalRechargeLoopItem extends TotalRechargeLoopItemSkin {}
/** Banner with the amount paid so far. */
export class TotalRechargeLoopItem extends Component {
  init(score: number, banner: string): void {
    this.bannerImg.source = banner;
    this.scoreLab.text = AppInfo.inChina ? `￥${score}` : `$${score / 100}`;
  }
}

export interface TotalRechargePanel extends TotalRechargePanelSkin {}
export class TotalRechargePanel extends eventWindow<ActivityRechargeTotalData>({
  type: TOTAL,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update'],
}) {
  private _loopIdx = 0;

  static checkShowRedPoint = (): boolean =>
    TotalRechargePanel.openCheck(false) && !!ActivityRechargeTotalData.getActivityData()?.checkReceive();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.tipLab.textFlow = parseMarkup(text(TIP));
    this.dailyItem.addClickEvent(() => {
      if (!this.activity?.checkTotalRechargeDailyIsReceived()) this.operate(DAILY);
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    // Reset before the base class runs, so that a draw during opening starts with the first
    // banner.
    this._loopIdx = 0;
    super.OnOpen(...args);
    this.banner1.visible = false;
    // A single banner has nothing to change to, so no timer is needed.
    if (this.activity && this.activity.banners.length > 1) this.AddTimer(BANNER_TIME, 0, this.turn);
  }

  protected draw(data: ActivityRechargeTotalData): void {
    // An event without banners gets an empty source instead of undefined.
    this.banner0.init(data.score, data.banners[this._loopIdx] ?? '');
    if (data.daily) this.dailyItem.show(data.daily, data.checkTotalRechargeDailyIsReceived());
    const steps = data.steps.map(({ index, value, rewards }) => ({
      rewards,
      value,
      score: data.score,
      received: data.checkTotalRechargeIsReceived(index),
      claim: () => void this.claimOne(STEP, index),
    }));
    // Order: claimable, open, claimed.
    const weight = ({ received, score, value }: Step): number => (received ? 1 : score >= value ? 99 : 10);
    // Sorts the new array from map, so the rows of the config keep their order. Steps of equal
    // weight stay in config order too. With a score of 100, the steps 50 (claimed), 100 and 200
    // appear as 100, 200, 50.
    this.list.updateData(steps.sort((a, b) => weight(b) - weight(a)));
  }

  /** Slides the next banner over the current one. */
  private turn = (): void => {
    const { activity } = this;
    // The timer can fire when the activity is no longer there.
    if (!activity) return;
    const { banners, score } = activity;
    // Wraps around: with three banners, index 2 is followed by 0.
    this._loopIdx = (this._loopIdx + 1) % banners.length;
    this.banner1.init(score, banners[this._loopIdx]);
    this.banner1.visible = true;
    const to = (y: number) => ({ y });
    // Starts one banner height above, drops into place, dips by 7 and settles.
    chain(this.banner1, [
      [0, to(-HEIGHT)],
      [7, to(0)],
      [3, to(7)],
      [5, to(0)],
    ]).call(() => {
      // The lower banner takes over the picture before the upper one is hidden, otherwise the
      // previous picture would flash up.
      this.banner0.init(score, banners[this._loopIdx]);
      this.banner1.visible = false;
    });
  };
}
