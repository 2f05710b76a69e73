/*
 * Fills the common exchange shop for the temple, with a single currency, item 136, and the
 * exchanges listed under the temple's shop tab.
 */
import { ShopTab } from '../../../shop/shop/rows';
import { CommonExchangeShopPanel, type ShopEntry } from '../../../ui/shop/CommonExchangeShopPanel';
import { exchangesOf } from '../../../ui/shop/exchange';

const FLOWER = 136;

/** Shop whose currency is lantern flowers. */
export class TempleShopPanel extends CommonExchangeShopPanel {
  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: FLOWER }]);
  }

  override getShopCfgList(): ShopEntry[] {
    return exchangesOf(ShopTab.Temple);
  }
}
