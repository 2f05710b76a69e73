/*
 * Turns the common exchange shop into the farm's shop by replacing its renderers and its data. The
 * panel makes its list use the farm's group renderer, which in turn makes its inner list use the
 * farm's item renderer.
 */
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ShopTab } from '../../../shop/shop/rows';
import {
  CommonExchangeShopGroupItem,
  CommonExchangeShopItem,
  CommonExchangeShopPanel,
  type ShopEntry,
} from '../../../ui/shop/CommonExchangeShopPanel';
import { entryFrom } from '../../../ui/shop/exchange';
import { FarmItem } from '../rules';

/** Goods of the farm shop. An entry can override the item's name. */
export class LandShopItem extends CommonExchangeShopItem {
  protected override dataChanged(): void {
    // The base class has to fill the row first, or it could write over the name set below. An
    // entry without a name keeps what the base class shows.
    super.dataChanged();
    const { name } = this.data.cfg;
    if (name) this.nameLab.text = text(name);
  }
}

export class LandShopGroupItem extends CommonExchangeShopGroupItem {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The inner list is a part of the skin and can be changed once the children exist.
    this.list.itemRenderer = LandShopItem;
  }
}

export interface LandShopPanel extends LandShopPanelSkin {}
/** Shop whose currencies are farm products. */
export class LandShopPanel extends CommonExchangeShopPanel {
  protected override initItemRender(): void {
    super.initItemRender();
    // Set after the base class, so that this renderer is the one that stays.
    this.list.itemRenderer = LandShopGroupItem;
  }

  protected override initCurrencyItemList(): void {
    this.popAniTarget = this.commonWin;
    this.currencyItemList.updateData([FarmItem.Material, Item.Jade].map((itemId) => ({ itemId })));
  }

  override getShopCfgList(): ShopEntry[] {
    // The entries come from the shop tables, limited to the farm's tab and converted to the shape
    // that the common panel expects.
    return GameModules.ShopModel.getCfgListByTab(ShopTab.Farm).map(entryFrom);
  }
}
