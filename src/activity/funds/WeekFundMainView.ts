/*
 * Shows the weekly fund: a bar with a star for each day, the rewards by day and in total, and a
 * button to buy or claim. draw rebuilds all of this from the activity data and hands plain rows to
 * the items, which return a claim through the callback in their row. The theme has to be set
 * before the days are drawn, because the stars read it from the window's state. Things that belong
 * to a single opening, such as scrolling and the shining stars, happen in OnOpen.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { HorizontalLayout } from '../../engine';
import { qualityOf } from '../../ui/popups/rewards/rewardList';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { mergeStacks, type Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityWeekFundData } from './ActivityWeekFundData';
import { WEEK_FUND } from './rules';

const DESC = 30033780; // 解锁后，每天一份收益 七日集齐，霓裳相赠
const DAY = 30033500; // 第{0}天
const HELP = 53;
/**
 * Number of the claim request. It names no day: on the third day, one request claims days 1 to 3.
 */
const CLAIM = 1;
/** The theme with a starry sky. */
const STARS = 1;
/** Colours and sizes of texts, without and with the starry sky. */
const looks = {
  normal: { size: 26, stroke: 2, textColor: 3793773, says: 10965271, isOpen: 12223846, mark: 'szth_bm_jdt03' },
  star: { size: 22, stroke: 0, textColor: 567614, says: 9387810, isOpen: 16437116, mark: 'szth_gm_bm_jdt03' },
} as const;
type Theme = keyof typeof looks;
/**
 * Look of a reached day, the same in both themes.
 */
const [REACHED, REACHED_COLOR] = ['szth_bm_jdt04', 6833973];
/** Delay in frames between two stars. */
const APART = 4;
/** Width of the list of days for scrolling, and of a star. */
const [DAYS_LENGTH, STAR] = [640, 72];

/**
 * `isRecived` and `isCanRec` are never both true, because a claimed day no longer counts as open.
 * Both are false for a future day, and for a reached one as long as the fund is not bought.
 */
interface Day {
  day: number;
  rewards: readonly Stack[];
  isRecived: boolean;
  isCanRec: boolean;
  claim(): void;
}

export interface WeekFundDayItem extends WeekFundDayItemSkin {}
/** The rewards of a day. */
export class WeekFundDayItem extends ItemRenderer<Day> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      if (this.data?.isCanRec) this.data.claim();
    });
  }

  protected override dataChanged(): void {
    const { day, rewards, isRecived, isCanRec } = this.data;
    this.currentState = isRecived ? 'get' : isCanRec ? 'receive' : 'normal';
    this.dayLab.text = text(DAY, day);
    // Claimed days get Locked as well; what tells them apart is the item's own state 'get'.
    const state = isCanRec ? RewardState.Waiting : RewardState.Locked;
    this.rewardList.updateData(rewards.map((one) => ({ ...one, state, blockClick: isCanRec })));
  }
}

interface Mark {
  day: number;
  isReached: boolean;
  theme: Theme;
}

export interface WeekFundMarkItem extends WeekFundMarkItemSkin {}
/** A day on the bar: a star that shines once the day is reached. */
export class WeekFundMarkItem extends ItemRenderer<Mark> {
  protected override dataChanged(): void {
    const { day, isReached, theme } = this.data;
    this.dayLab.text = String(day);
    this.dayLab.textColor = isReached ? REACHED_COLOR : looks[theme].isOpen;
    this.bgImg.source = isReached ? REACHED : looks[theme].mark;
  }

  shine(): void {
    // The first step only waits, so the stars light up one after another: the first after 1 frame,
    // the fourth after 1 + 4 * 3 = 13.
    chain(this.content, [[1 + APART * this.itemIndex], [5, scale(1.5)], [6, scale(0.9)], [4, scale(1)]]);
  }
}

export interface WeekFundMainView extends WeekFundMainViewSkin {}
/** A single payment gives rewards on seven days, and an outfit at the end. */
export class WeekFundMainView extends eventWindow<ActivityWeekFundData>({
  type: WEEK_FUND,
  guard: Guard.Selling,
  events: ['Recharge_Info_Update'],
}) {
  override mWindowHelpId = HELP;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    const claim = (): void => void this.operate(CLAIM);
    this._AddClick(this.getBtn, claim);
    this._AddClick(this.buyBtn, () => GameModules.RechargeModel.sendRecharge(this.activity?.getWeekFundGoodsId() ?? 0));
    this.descLab.text = text(DESC);
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const { activity } = this;
    if (!activity) return;
    // Opening the window removes today's mark from the icon; for owners this does nothing.
    activity.setRedPointCheck();
    if (activity.isBuyWeekFund()) {
      // Finds the first unclaimed day: with days 1 to 3 claimed it is index 3. If all are claimed,
      // findIndex returns -1, which becomes 0.
      const next = Math.max(
        0,
        activity.days.findIndex(({ index }) => !activity.isRecieveReward(index)),
      );
      this.list.moveToIndex(next);
      UIUtils.ScrollToIndex(this.list, next, DAYS_LENGTH);
    }
    // Forces the layout now, since the list may not have created its stars yet and the loop below
    // would then find none.
    this.markList.validateNow();
    for (const mark of this.markList.children) if (mark instanceof WeekFundMarkItem) mark.shine();
  }

  protected draw(data: ActivityWeekFundData): void {
    const { row } = data;
    const goods = data.getWeekFundGoodsId();
    const isBought = data.isBuyWeekFund();
    const waits = data.checkReceive();
    // Has to precede showDays, which takes the theme from currentState.
    this.showTheme(row?.theme === STARS ? 'star' : 'normal');
    if (row) this.suit.show({ dressId: row.dressId, colorId: 0 });
    this.suit.descLab.text = '';
    this.worthLab.text = `${GameModules.Config.ShopConfig?.[goods]?.showMultiple ?? 0}%`;
    this.buyBtn.setPriceById(goods);
    // Exactly one of the next three is visible. The taken picture also appears when all days so
    // far are claimed and later ones are still to come.
    Util.setIncludeInLayoutVisible(this.buyBtn, !isBought);
    Util.setIncludeInLayoutVisible(this.getBtn, isBought && waits);
    Util.setIncludeInLayoutVisible(this.takenImg, isBought && !waits);
    UIUtils.ShowRedPoint(this.getBtn, waits);
    const all = mergeStacks(data.days.flatMap(({ rewards }) => rewards));
    // Best quality first; equal qualities are ordered by id, so the order does not depend on the
    // days.
    this.rewardList.updateData(all.sort((a, b) => qualityOf(b.id) - qualityOf(a.id) || a.id - b.id));
    this.showDays(data);
  }

  private showTheme(theme: Theme): void {
    const { size, stroke, textColor, says } = looks[theme];
    this.currentState = theme;
    Object.assign(this.countDown.labelDisplay, { size, stroke, textColor });
    this.descLab.strokeColor = says;
  }

  private showDays(data: ActivityWeekFundData): void {
    const { days } = data;
    const today = data.getOpenDay();
    const theme = this.currentState as Theme;
    const isBought = data.isBuyWeekFund();
    // Stars follow the calendar alone, so they also light up for players who have not bought the
    // fund.
    this.markList.updateData(days.map(({ index }): Mark => ({ day: index, isReached: index <= today, theme })));
    // Seven stars have six gaps. On a bar of 600, each gap is 600 / 6 - 72 = 28, because the width
    // of a star is not part of the gap.
    const steps = days.length - 1;
    // The first and the last star stand on the ends of the bar.
    if (steps > 0) (this.markList.layout as HorizontalLayout).gap = this.wayGr.width / steps - STAR;
    // The first day stands at the start of the bar, so it fills nothing; day 4 of seven fills 3 /
    // 6, half of it. The limits keep the bar within its ends before the first and after the last
    // day. A single day fills it completely, which also avoids a division by zero.
    this.wayImg.width = this.wayGr.width * (steps > 0 ? Math.min(Math.max(0, today - 1), steps) / steps : 1);
    this.list.updateData(
      days.map(
        ({ index, rewards }): Day => ({
          day: index,
          rewards,
          isRecived: data.isRecieveReward(index),
          isCanRec: isBought && data.isDayOpen(index),
          // Each day sends the same request as the main button, so a tap on one day claims all
          // open days.
          claim: () => void this.operate(CLAIM),
        }),
      ),
    );
  }
}
