import { GameModules } from '../../../core/modules/GameModules';
import { ShopTab } from '../../../shop/shop/rows';
import { CommonExchangeShopPanel, type ShopEntry } from '../../../ui/shop/CommonExchangeShopPanel';

const FLOWER = 136;

/** Shop whose currency is lantern flowers. */
export class TempleShopPanel extends CommonExchangeShopPanel {
  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: FLOWER }]);
  }

  override getShopCfgList(): ShopEntry[] {
    return GameModules.ShopModel.getCfgListByTab(ShopTab.Temple)
      .filter(({ showConds = [] }) => GameModules.UnlockSystem.checkConditions(showConds))
      .map((row) => ({ ...row, limitType: row.limitType ?? 0 }));
  }
}
