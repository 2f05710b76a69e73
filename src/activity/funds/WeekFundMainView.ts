import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityWeekFundData } from './ActivityWeekFundData';
import { WEEK_FUND } from './rules';

const DESC = 30033780; // 解锁后，每天一份收益 七日集齐，霓裳相赠
const DAY = 30033500; // 第{0}天
const HELP = 53;
const CLAIM = 1;
/** The type of fund with stars, which has its own background. */
const STARS = 1;
/** Delay in frames between two stars. */
const APART = 4;

interface Day {
  day: number;
  rewards: readonly Stack[];
  state: RewardState;
  isReached: boolean;
  claim(): void;
}

export interface WeekFundDayItem extends WeekFundDayItemSkin {}
/** A day of the fund with its star, which shines when the day is reached. */
export class WeekFundDayItem extends ItemRenderer<Day> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      if (this.data?.state === RewardState.Waiting) this.data.claim();
    });
  }

  protected override dataChanged(): void {
    const { day, rewards, state, isReached } = this.data;
    this.currentState = state;
    this.dayLab.text = text(DAY, day);
    this.starImg.source = isReached ? 'szth_bm_jdt04' : 'szth_bm_jdt03';
    const blockClick = state === RewardState.Waiting;
    this.rewardList.updateData(rewards.map((one) => ({ ...one, state, blockClick })));
  }

  shine(): void {
    chain(this.starImg, [[1 + APART * this.itemIndex], [5, scale(1.5)], [6, scale(0.9)], [4, scale(1)]]);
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
    activity.setRedPointCheck();
    if (activity.isBuyWeekFund())
      this.list.moveToIndex(
        Math.max(
          0,
          activity.days.findIndex(({ index }) => !activity.isRecieveReward(index)),
        ),
      );
    this.list.validateNow();
    for (const cell of this.list.children) if (cell instanceof WeekFundDayItem) cell.shine();
  }

  protected draw(data: ActivityWeekFundData): void {
    const { row } = data;
    const goods = data.getWeekFundGoodsId();
    const isBought = data.isBuyWeekFund();
    const waits = data.checkReceive();
    this.sceneImg.source = row?.theme === STARS ? 'scene_snow_png' : 'scene_palace_png';
    if (row) this.suit.show({ dressId: row.dressId, colorId: 0 });
    this.suit.descLab.text = '';
    this.worthLab.text = `${GameModules.Config.ShopConfig?.[goods]?.showMultiple ?? 0}%`;
    this.buyBtn.setPriceById(goods);
    UIUtils.ShowRedPoint(this.getBtn, waits);
    this.currentState = !isBought ? 'offered' : waits ? 'waiting' : 'taken';
    this.list.updateData(
      data.days.map(({ index, rewards }): Day => {
        const isReached = index <= data.getOpenDay();
        const state = rewardState(isReached && isBought, data.isRecieveReward(index));
        return { day: index, rewards, state, isReached, claim: () => void this.operate(CLAIM) };
      }),
    );
  }
}
