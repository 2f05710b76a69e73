/*
 * Lists the packs of the suit event and listens for recharges and shop purchases.
 */
import { eventWindow } from '../base/eventWindow';
import type { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { packsOf } from './dots';
import { SUIT_DRAW } from './rows';

export interface FashionDrawShop extends FashionDrawShopSkin {}
/** Packs with threads. */
export class FashionDrawShop extends eventWindow<ActivityFashionDrawData>({
  type: SUIT_DRAW,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  /**
   * The main window passes the gift banner of its pool; a missing or empty one is replaced by the
   * default picture.
   */
  protected override OnOpen(banner = ''): void {
    this.bannerImg.source = banner || 'suit_draw_gift';
    super.OnOpen();
  }

  protected draw(data: ActivityFashionDrawData): void {
    // Rows are matched by `shopId`, so it must be unique within the list.
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}
