/*
 * Provides the list cells for packs and for goods priced in jade. Both read what they show and buy
 * from `data`, and they send purchases on without changing any counts themselves. A pack takes one
 * of three routes: a claim, a purchase request or a panel for choosing the number. A good brings
 * its own `buy` function, so its cell needs to know only the price.
 */
import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CostType } from '../../ui/currency';
import { PackCell } from '../../ui/shop/PackCell';
import { isFreePack, leftOf as packsLeft } from '../../ui/shop/packs';
import { CommonMultipleBuyItemPanel } from '../../ui/trade/CommonMultipleBuyItemPanel';
import { openWindow } from '../../ui/windows';
import { type Good, leftOf } from './goods';
import type { ReturnPack } from './packs';

const EXCHANGE = 30020040; // 兑换
const LABEL = 0x4b1e1c;

/** Claims free packs of several days at once, and allows buying several with tokens. */
export class BackOldPackageCell extends PackCell<ReturnPack> {
  protected override readonly shines = true;

  protected override buy(): void {
    const { shopId, payId, rewards, isUseTianYanLing } = this.data;
    // Packs without a period can still be bought afterwards.
    const maxCount = Math.max(1, packsLeft(this.data));
    // The order of the cases matters: a free pack is claimed for all its remaining times in one
    // request, before any payment is considered. Without tokens or a `payId` there is no token
    // price to calculate, so the ordinary purchase request is used.
    if (isFreePack(this.data)) GameModules.ShopModel.sendBuyItem(shopId, maxCount);
    else if (!isUseTianYanLing || !payId) GameModules.ActivityModel.sendBuyItem(this.data.id, shopId);
    else {
      const price = Util.getPayItemCash(payId);
      const pay = (count: number): void => {
        // The balance is checked only here, because the number of packs is not known until the
        // panel calls back. At a price of 6, three packs need 18 tokens.
        if (GameModules.ItemModel.checkItemEnough(Item.Token, count * price))
          GameModules.RechargeModel.buyWithTokens(payId, count);
      };
      const [title, oneCost] = [text(EXCHANGE), { id: Item.Token, count: price }];
      openWindow(CommonMultipleBuyItemPanel, {
        title,
        btnLab: title,
        itemList: rewards,
        maxCount,
        oneCost,
        callback: GameModules.ActivityModel.untilEnd(shopId, pay),
      });
    }
  }
}

/**
 * The interface merges with the class of the same name, which gives the parts of the skin their
 * types without declaring fields for them.
 */
export interface BackOldShopCell extends BackOldShopCellSkin {}
export class BackOldShopCell extends ItemRenderer<Good> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handler is added once but reads `data` at each tap, so a cell that has received another
    // good buys the current one.
    this.buyBtn.addClickEvent(() => {
      const { price, rewardId, buy } = this.data;
      if (GameModules.ItemModel.checkItemEnough(Item.Jade, price)) buy(rewardId);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { reward, price, discount, limit, limitType } = this.data;
    const left = leftOf(this.data);
    this.currentState = left ? 'normal' : 'soldOut';
    this.nameLab.text = `${text(GameModules.Config.AssetsConfig?.[reward.id]?.name ?? 0)}(${left}/${limit})`;
    this.item.data = reward;
    // A price of 0 means free: the button then shows no cost, and the red dot appears as long as
    // something is left.
    if (price) this.buyBtn.setCostData({ costType: CostType.Prop, costId: Item.Jade, costCount: price });
    else this.buyBtn.setFree();
    UIUtils.ShowRedPoint(this.buyBtn, !price && left > 0);
    // `discount` counts tenths of the price, so 10 hides the label and 8 is shown as "80%".
    this.discountGr.visible = left > 0 && discount < 10;
    this.discountLab.text = `${discount * 10}%`;
    UIUtils.setLeftTimesLabel(
      this.leftLab,
      left,
      undefined,
      text(GameConst.LimitTypeLableId[limitType] ?? 0),
      !limitType,
      LABEL,
    );
  }
}
