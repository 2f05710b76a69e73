/*
 * Sells gems in the common exchange shop and decides when a red dot points at something to buy.
 * The panel, its groups and their items only swap in their own renderers and data, while the base
 * classes do the rest. The item dots and checkShowRedPoint share the tests wasSeen and waits, so
 * closing the panel, which records the visit, silences both.
 */
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import {
  CommonExchangeShopGroupItem,
  CommonExchangeShopItem,
  CommonExchangeShopPanel,
  type ShopEntry,
} from '../../ui/shop/CommonExchangeShopPanel';
import { canExchange, exchangesOf } from '../../ui/shop/exchange';

const [SAND, GEMS] = [62, 10];
/** Key that hides the shop's red dot after a visit until the next login. */
const SEEN = 'FateGemShop';

const entries = (): ShopEntry[] => exchangesOf(GEMS);

/**
 * Without the record model this counts as not seen, so the dot may still show.
 */
const wasSeen = (): boolean => !!GameModules.TemporaryRecordsModel?.checkLoginRecord(SEEN);

/** Whether an available entry can be bought with star sand only. */
const waits = (entry: ShopEntry): boolean => entry.cost.length === 1 && entry.cost[0].id === SAND && canExchange(entry);

export class FateGemShopItem extends CommonExchangeShopItem {
  protected override dataChanged(): void {
    super.dataChanged();
    // A recorded visit hides this dot even while the entry can still be bought.
    UIUtils.ShowRedPoint(this.buyBtn, !wasSeen() && waits(this.data.cfg));
  }
}

export class FateGemShopGroupItem extends CommonExchangeShopGroupItem {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.list.itemRenderer = FateGemShopItem;
  }
}

/** Gems for star sand. */
export class FateGemShopPanel extends CommonExchangeShopPanel {
  static checkShowRedPoint(): boolean {
    const { GemModel: model, UnlockSystem: systems } = GameModules;
    // The unlock state and the entries are looked at only after the gem data has arrived.
    return model.checkData() && systems.isSystemUnlock(System.Gems) && !wasSeen() && entries().some(waits);
  }

  protected override initViewUI(): void {
    this.commonWin.Title = say('宝石铺');
  }

  protected override initItemRender(): void {
    super.initItemRender();
    this.list.itemRenderer = FateGemShopGroupItem;
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([Item.Jade, SAND].map((itemId) => ({ itemId })));
  }

  override getShopCfgList(): ShopEntry[] {
    return entries();
  }

  protected override OnClose(): void {
    // Only a visit with something to buy is recorded. Otherwise the dot can still appear later in
    // the same login.
    if (FateGemShopPanel.checkShowRedPoint()) GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
  }
}
