/*
 * Adapts the common exchange shop to the mine by supplying its title, its currency and its goods.
 * Buying and layout are left to the base class.
 */
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { ShopTab } from '../../../shop/shop/rows';
import { itemName } from '../../../ui/details';
import { CommonExchangeShopPanel, type ShopEntry } from '../../../ui/shop/CommonExchangeShopPanel';
import { exchangesOf } from '../../../ui/shop/exchange';
import { ORE } from '../rules';

/** Shop for the currency of the mine. */
export class MineShopPanel extends CommonExchangeShopPanel {
  /**
   * The shop is tied to the unlocking of the mine itself. `showTip` is handed on to that check.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Mine, showTip);
  }

  protected override initViewUI(): void {
    this.commonWin.Title = say('{0}商店', itemName(ORE));
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: ORE }]);
  }

  /**
   * The entries come from the exchange shop's mine tab, not from the pedlar's goods.
   */
  override getShopCfgList(): ShopEntry[] {
    return exchangesOf(ShopTab.Mine);
  }
}
