import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseView } from '../../../core/view/BaseView';
import { frame } from '../../../engine';

/** The page opens at its top. */
export const NOWHERE = -1;

/** Base of the shop pages. Can scroll to an entry. */
export abstract class ShopPage extends BaseView {
  /** Entry to scroll to, until this was done. */
  shopId = NOWHERE;

  protected override OnOpen(): void {
    this.refresh();
    for (const event of [MessageDef.Shop_Buy_Item, MessageDef.Recharge_Info_Update]) this.observe(event, this.refresh);
    const { shopId } = this;
    this.shopId = NOWHERE;
    if (shopId !== NOWHERE) this.showFirst(shopId);
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  /** The positions are known after the next layout, because the page may be new. */
  showFirst(shopId: number): void {
    frame.afterRender(() => this.stage && this.JumpToShopItem(shopId), this);
  }

  protected abstract refresh(): void;

  /** Override to scroll to an entry. Unknown entries are ignored. */
  JumpToShopItem(_shopId: number): void {}
}
