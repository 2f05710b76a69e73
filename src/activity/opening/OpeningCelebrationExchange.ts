/*
 * Lets the player trade event points for goods, with a page of offers and a dialog for the amount.
 * Each offer carries a callback that opens the dialog with the activity id and the offer's index,
 * from which the dialog looks up the row again. Every change of the amount passes through
 * setCount, and buying goes through sendExchangeReward, which checks limit and points once more
 * before it sends.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { showInColumns } from '../../ui/columns';
import { type CostItemData, CostType } from '../../ui/currency';
import { openWindow } from '../../ui/windows';
import type { ExchangeOffer } from '../base/ExchangeTile';
import { eventPage, eventWindow } from '../base/eventWindow';
import type { ActivityCarnivalData } from './ActivityCarnivalData';
import { type ExchangeRow, OPENING, POINTS } from './rules';

const TAB = 30033521; // 兑换
const EXCHANGE = 30020040; // 兑换
/** Limit type without a reset. */
const ONCE = 4;
const [ENOUGH, SHORT] = [0x5c3b24, 0xc73c38];

/** Converts a price in points, which are not stored in the bag. */
const priceOf = (cost: number, owned: number): CostItemData => ({
  costType: CostType.Prop,
  costId: POINTS,
  costCount: cost,
  propLabelColor: () => (cost > owned ? SHORT : ENOUGH),
});

export interface OpeningCelebrationExchange extends OpeningCelebrationExchangePanelSkin {}
/** Exchange of points for goods. */
export class OpeningCelebrationExchange extends eventPage<ActivityCarnivalData>({ type: OPENING }) {
  static override NAME = TAB;

  constructor() {
    super();
    this.skinName = 'OpeningCelebrationExchangePanelSkin';
  }

  protected draw(data: ActivityCarnivalData): void {
    const owned = data.getOpeningCelebrationCurScore();
    this.list.updateData(
      data.exchanges.map(
        ({ index, cost, count, curCount, rewards }): ExchangeOffer => ({
          reward: rewards[0],
          cost: priceOf(cost, owned),
          left: count - curCount,
          limitType: ONCE,
          exchange: () => openWindow('OpeningCelebrationExchangePanel', data.id, index),
        }),
      ),
    );
  }
}

export interface OpeningCelebrationExchangePanel extends CommonBuyItemPanelSkin {}
/** Dialog for the number of exchanges. */
export class OpeningCelebrationExchangePanel extends eventWindow<ActivityCarnivalData>({ type: OPENING }) {
  private row: ExchangeRow | undefined;
  private count = 1;

  constructor() {
    super();
    this.skinName = 'CommonBuyItemPanelSkin';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, this.exchange);
  }

  protected override OnOpen(activity: number, index: number): void {
    super.OnOpen();
    this.commonWin.Title = this.buyBtn.label = text(EXCHANGE);
    // If the current activity has another id than the requested one, row stays undefined, the
    // input is hidden and the button does nothing.
    const data = this.activity?.id === activity ? this.activity : null;
    this.row = data ? GameModules.Config.Activity5Config?.[activity]?.[index] : undefined;
    this.numInput.visible = !!this.row;
    if (!data || !this.row) return;
    const { count, cost } = this.row;
    // The lower of the exchanges left and what the points can pay. With 65 points at 15 each, the
    // second value is 4.
    const most = Math.min(
      count - data.getExchangeCount(index),
      Math.floor(data.getOpeningCelebrationCurScore() / cost),
    );
    this.numInput.setNumChangeEvent(() => this.setCount(this.numInput.nowNum));
    // The maximum is at least 1, so the range stays valid when nothing can be bought;
    // sendExchangeReward then refuses the request.
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: Math.max(1, most), isDark: true };
    this.setCount(1);
  }

  protected draw(): void {
    if (this.row) this.setCount(this.count);
  }

  private setCount(count: number): void {
    // Needs a row: draw checks for it, and OnOpen returns early without one.
    const { cost, rewards } = this.row!;
    this.count = count;
    showInColumns(
      this.itemList,
      rewards.map((reward) => ({ id: reward.id, count: reward.count * count })),
      3,
    );
    showInColumns(this.costList, [priceOf(cost * count, this.activity?.getOpeningCelebrationCurScore() ?? 0)], 3);
  }

  private exchange(): void {
    // The dialog closes only from the success callback, so a refusal leaves it open. The player
    // may have closed it before the answer arrives, hence the look at m_IsOpen.
    const { activity, row } = this;
    if (activity && row)
      activity.sendExchangeReward(activity.id, row.index, this.count, () => this.m_IsOpen && this.CloseSelf());
  }
}
