/*
 * Shows the lists that surround the event's board: packs, tasks and the exchange shop. The first
 * two windows fill their list in `draw` from the event data they receive. The exchange shop builds
 * on the common shop panel instead, looks up the event itself and narrows the inherited offers to
 * those in the event's row.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopEntry } from '../../ui/shop/CommonExchangeShopPanel';
import { eventWindow } from '../base/eventWindow';
import { taskListOf } from '../base/tables';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { packsOf } from './dots';
import { CORAL, HUNT, SEAL } from './rows';

const GIFTS = 30034031; // 避水小铺

/**
 * Merges with the class of the same name, so that parts of the skin such as `list` and `commonWin`
 * are typed without fields that would overwrite them.
 */
export interface TreasureHuntShopView extends TreasureHuntShopViewSkin {}
/** Packs with pearls. */
export class TreasureHuntShopView extends eventWindow<ActivityTreasureHuntData>({
  type: HUNT,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(GIFTS);
    super.OnOpen();
  }

  protected draw(data: ActivityTreasureHuntData): void {
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}

export interface TreasureHuntTaskView extends TreasureHuntTaskViewSkin {}
/** Tasks that give pearls. */
export class TreasureHuntTaskView extends eventWindow<ActivityTreasureHuntData>({ type: HUNT }) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw({ id }: ActivityTreasureHuntData): void {
    this.tasks.show(taskListOf(id));
  }
}

export interface TreasureHuntExchangeView extends CommonExchangeShopPanelSkin {}
/** The shop of the event. Stays open one day after the end. */
export class TreasureHuntExchangeView extends CommonActivityExchangeShopPanel {
  /**
   * Assigned as a property once the base constructor has returned, so code in that constructor
   * can't rely on it yet.
   */
  override getActivityData = (): ActivityTreasureHuntData | null => ActivityTreasureHuntData.getActivityData();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  /** `end`: closing time in ms for the countdown. */
  protected override OnOpen(end = 0): void {
    this.commonWin.Title = say('海底集市');
    super.OnOpen();
    this.initCountDown(end);
  }

  protected override initCurrencyItemList(): void {
    // Fixed list rather than one derived from the prices: an offer in a further currency needs its
    // item added here.
    this.currencyItemList.updateData([CORAL, SEAL].map((itemId) => ({ itemId })));
  }

  /**
   * Goes from the event's `shopId` keys through `ActivityShopConfig` to the ids of the offers. For
   * keys 7 and 8 whose entries have `shopId` 501 and 502, just the inherited offers 501 and 502
   * remain, in their inherited order. A key without an entry gives undefined and matches no offer;
   * without event data the list is empty.
   */
  override getShopCfgList(): ShopEntry[] {
    const data = this.getActivityData();
    const offers = GameModules.Config.ActivityShopConfig?.[data?.id ?? 0];
    const sold = data?.getConfig()?.shopId.map((key) => offers?.[key]?.shopId) ?? [];
    return super.getShopCfgList().filter(({ id }) => sold.includes(id));
  }
}
