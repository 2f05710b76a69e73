/*
 * Adapts the common exchange shop to the knife event by supplying its data, its goods without
 * knives, its currency and a closing time.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopEntry } from '../../ui/shop/CommonExchangeShopPanel';
import { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
import { KNIFE, PLAQUE } from './rows';

const CLOSED = 30033713; // 活动未开启

/** Shop of the event. Stays open one day after the end. */
export class KnifeRewardShopPanel extends CommonActivityExchangeShopPanel {
  /**
   * Only an explicit `false` suppresses the message; other values, including a missing argument,
   * show it.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = !!ActivityKnifeRewardData.getData();
    if (!isOpen && showTip !== false) tip(CLOSED);
    return isOpen;
  }

  override getActivityData = (): ActivityKnifeRewardData | null => ActivityKnifeRewardData.getData();

  /** Knives are sold in the main window. */
  override getShopCfgList(): ShopEntry[] {
    return super.getShopCfgList().filter(({ id }) => id !== KNIFE);
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: PLAQUE, isHideAddBtn: true }]);
  }

  protected override initViewUI(): void {
    const end = this.getActivityData()?.getActivityEndTime() ?? 0;
    // The countdown is set only once the event has ended, and runs to one day after that. Opened
    // two hours after the end, it has 22 hours left. An end of 0 means there is no time to count
    // from.
    if (end && GameModules.GameServer.serverTimeMilli >= end) this.initCountDown(end + DateUtils.MS_PER_DAY);
  }
}
