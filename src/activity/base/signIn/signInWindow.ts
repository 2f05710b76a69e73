import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { text, type Wording } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { RewardState } from '../../../ui/progress/MilestoneBar';
import { type EventLook, eventView, Guard } from '../eventWindow';
import type { ActivitySignInData } from './ActivitySignInData';
import { dayState, type SignInRow } from './rules';

const DAY = 30033500; // 第{0}天
const CLAIM = 30020141; // 领取
const CLAIMED = 30020048; // 已领取
const NEXT = 30034112; // 今天可以领取第{0}天的好礼

export interface SignInDay extends SignInRow {
  state: RewardState;
  isFestive?: boolean;
  claim(): void;
}

/** The days for display in cells. Tapping an unclaimed one claims the next reward. */
export const daysOf = (data: ActivitySignInData): SignInDay[] =>
  data.getSignInRows().map((row) => ({
    ...row,
    state: dayState(row.day, data.getWeekRewardSignInDays(), data.getWeekRewardReceiveDays()),
    claim: () => data.sendWeekReward(),
  }));

export interface SignInDayItem extends SignInDayItemSkin {}
export class SignInDayItem extends ItemRenderer<SignInDay> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      if (this.data?.state === RewardState.Waiting) this.data.claim();
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { day, rewards, state, isFestive } = this.data;
    this.currentState = isFestive && state === RewardState.Locked ? 'lock' : state;
    this.dayLab.text = isFestive ? (StringUtils.numberToChinese(day) ?? '') : text(DAY, day);
    const blockClick = state === RewardState.Waiting;
    this.rewardList.updateData(rewards.map((one) => ({ ...one, state, isShake: true, blockClick })));
  }
}

export interface SignInWindow extends SignInWindowSkin {}
export abstract class SignInWindow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}

interface SignInLook extends EventLook {
  title: Wording;
  /** Uses numerals for the days and shows the next one in a text. */
  isFestive?: boolean;
}

/** Creates a window with all days of a sign-in. The last one is larger. */
export function signInWindow({ title, isFestive = false, ...look }: SignInLook) {
  return class extends eventView<ActivitySignInData>()(SignInWindow, { guard: Guard.Known, ...look }) {
    /** Only festive events end at a fixed time. The other one lasts until all days are claimed. */
    static checkShowRedPoint(): boolean {
      const data: ActivitySignInData | null = GameModules.ActivityModel.getFirstAvailableActivityByType(look.type);
      return !!data?.canSign();
    }

    protected override initUI(): void {
      super.initUI();
      this.commonWin.Title = BaseView.parseName(title);
      this._AddClick(this.signBtn, () => this.activity?.sendWeekReward());
    }

    protected override draw(data: ActivitySignInData): void {
      const days = daysOf(data).map((day) => ({ ...day, isFestive }));
      this.list.updateData(days.slice(0, -1));
      if (days.length) this.lastItem.data = days.at(-1)!;
      const canSign = data.canSign();
      Util.setIncludeInLayoutVisible(this.tipLab, isFestive && canSign);
      // The other one waits until the player has all of its days.
      Util.setIncludeInLayoutVisible(this.countDown, isFestive);
      this.tipLab.text = text(NEXT, data.getWeekRewardReceiveDays() + 1);
      Util.setGaryEnabled(this.signBtn, !canSign);
      this.signBtn.label = text(canSign ? CLAIM : CLAIMED);
      UIUtils.ShowRedPoint(this.signBtn, canSign);
    }
  };
}
