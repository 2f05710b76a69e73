import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseView } from '../../../core/view/BaseView';
import { frame } from '../../../engine';

const NOWHERE = -1;

/** A page of the shop. It follows every purchase and the day, and shows one of its entries first when it is told to. */
export abstract class ShopPage extends BaseView {
  /** What to show first, until the page has done so. */
  shopId = NOWHERE;

  protected override OnOpen(): void {
    this.refresh();
    const { Shop_Buy_Item, Recharge_Info_Update, PLAYER_DAY_UPDATE } = MessageDef;
    for (const event of [Shop_Buy_Item, Recharge_Info_Update, PLAYER_DAY_UPDATE]) this.observe(event, this.refresh);
    const { shopId } = this;
    this.shopId = NOWHERE;
    if (shopId !== NOWHERE) this.showFirst(shopId);
  }

  /** The page may just have been made: its entries have their places after the next frame. */
  showFirst(shopId: number): void {
    frame.afterRender(() => this.stage && this.JumpToShopItem(shopId), this);
  }

  protected abstract refresh(): void;

  /** An entry that the page does not have changes nothing. */
  JumpToShopItem(_shopId: number): void {}
}
