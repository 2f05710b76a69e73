/*
 * Adapts the common exchange shop to the fishing event by filtering its goods, choosing the
 * currencies by edition and setting a countdown once the event has ended. Activity data is looked
 * up again at each step, with fallbacks for a missing activity or config.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopEntry } from '../../ui/shop/CommonExchangeShopPanel';
import { ActivityVortexFishData } from './ActivityVortexFishData';
import { PEARL, SHELL, VortexFishActivityType } from './rows';

const CLOSED = 30033713; // 活动未开启

/** Exchange shop of the fishing event. Stays open for one day after the event ends. */
export class VortexFishShopPanel extends CommonActivityExchangeShopPanel {
  static override openCheck(showTip: unknown = true): boolean {
    const isOpen = !!ActivityVortexFishData.getActivityData();
    // Only an explicit false silences the tip; a call without an argument shows it.
    if (!isOpen && showTip !== false) tip(CLOSED);
    return isOpen;
  }

  override getActivityData = (): ActivityVortexFishData | null => ActivityVortexFishData.getActivityData();

  /** Excludes nets and paid gifts, which other windows sell. */
  override getShopCfgList(): ShopEntry[] {
    const data = this.getActivityData();
    // A missing config contributes undefined or nothing, so goods with a defined id stay in the
    // list.
    const elsewhere = [data?.getBottleConfig()?.netShopId, ...(data?.getConfig()?.giftIds ?? [])];
    return super.getShopCfgList().filter(({ id }) => !elsewhere.includes(id));
  }

  protected override initCurrencyItemList(): void {
    const isSea = this.getActivityData()?.getConfig()?.type === VortexFishActivityType.DriftBottle;
    const money = isSea ? [SHELL, PEARL] : [SHELL];
    this.currencyItemList.updateData(money.map((itemId) => ({ itemId, isHideAddBtn: true })));
  }

  protected override initViewUI(): void {
    const end = this.getActivityData()?.getActivityEndTime() ?? 0;
    // Before the end no countdown is set here. Afterwards it runs to the end time plus 24 hours.
    // An end time of 0, also used without an activity, sets none.
    if (end && GameModules.GameServer.serverTimeMilli >= end) this.initCountDown(end + DateUtils.MS_PER_DAY);
  }
}
