/*
 * Two windows sell goods for the same event: one lists the packs from packsOf, the other reuses
 * the common exchange shop and narrows it to the shop ids in the event's configuration. The second
 * looks the activity up again at each use, so its methods also cope with a missing event.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { text, tip } from '../../core/text/words';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopEntry } from '../../ui/shop/CommonExchangeShopPanel';
import { eventWindow } from '../base/eventWindow';
import { ActivityNewYearData } from './ActivityNewYearData';
import { packsOf } from './dots';
import { COUPON, FESTIVAL, NOT_RUNNING } from './rows';

const SHOP = 30034046; // 年货铺

export interface NewYearPackagePanel extends NewYearPackagePanelSkin {}
/** Packs with drumsticks and firecrackers. */
export class NewYearPackagePanel extends eventWindow<ActivityNewYearData>({
  type: FESTIVAL,
  tip: NOT_RUNNING,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityNewYearData): void {
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}

/** Shop for coupons. Stays open one day longer than the event. */
export class NewYearExchangeShopPanel extends CommonActivityExchangeShopPanel {
  /**
   * Only an explicit false keeps the message back; a call without an argument shows it.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = !!ActivityNewYearData.getActivityData();
    if (!isOpen && showTip !== false) tip(NOT_RUNNING);
    return isOpen;
  }

  /**
   * Assigned as an instance field, so it takes effect only once the base constructor has returned.
   */
  override getActivityData = (): ActivityNewYearData | null => ActivityNewYearData.getActivityData();

  /** Packs are sold in another window. */
  override getShopCfgList(): ShopEntry[] {
    // Without an event or configuration the id list is empty, and the shop then shows no entries
    // instead of all of them.
    const sold = this.getActivityData()?.getConfig()?.shopIds ?? [];
    return super.getShopCfgList().filter(({ id }) => sold.includes(id));
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: COUPON }]);
  }

  protected override initViewUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(SHOP);
    this.initCountDown((this.getActivityData()?.getActivityEndTime() ?? 0) + DateUtils.MS_PER_DAY);
  }
}
