/*
 * Feeds the exchange shop from an activity: offers come from the activity's own table and are
 * joined with the general shop rows, while purchase counts come from the activity's records.
 * Derived classes only have to supply the activity data, which is read again on each refresh and
 * may be null.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { ActivityPurchases } from '../trade/CommonBuyItemPanel';
import { CommonExchangeShopPanel, type ShopEntry, type ShopRecord } from './CommonExchangeShopPanel';

/** Base of an activity's exchange shop. Reads goods and purchase limits from the activity's data. */
export abstract class CommonActivityExchangeShopPanel extends CommonExchangeShopPanel {
  abstract getActivityData(): ActivityPurchases | null;

  override getShopCfgList(): ShopEntry[] {
    const { ActivityShopConfig: offers, ShopConfig: shop } = GameModules.Config;
    // Without activity data, id 0 is looked up. Offers whose shop row is missing are dropped, and
    // the offer's limit replaces that of the row.
    return Object.values(offers?.[this.getActivityData()?.id ?? 0] ?? {}).flatMap((offer) => {
      const row = shop?.[offer!.shopId];
      return row ? [{ ...row, limit: offer!.limit, limitType: offer!.limitType }] : [];
    });
  }

  override handleDataList(entries: readonly ShopEntry[]): ShopRecord[] {
    const { buyRecords = {} } = this.getActivityData() ?? {};
    return entries.map((cfg) => ({
      cfg,
      limit: cfg.limit,
      limitType: cfg.limitType,
      buyCnt: buyRecords[cfg.id] ?? 0,
      getActData: () => this.getActivityData(),
    }));
  }

  /** Some shops show a countdown only after the end of their event. */
  override updateContent(fresh = false): void {
    // This also runs while the panel opens, so `initViewUI` is called twice then. An override must
    // tolerate repeated calls and must not call `updateContent` itself, which would never end.
    super.updateContent(fresh);
    this.initViewUI();
  }

  protected override initEvent(): void {
    super.initEvent();
    const { id } = this.getActivityData() ?? {};
    if (id) this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE}${id}`, () => this.updateContent());
  }
}
