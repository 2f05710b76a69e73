/*
 * Offers the packs of the event in a themed window and draws them again after a purchase or a
 * change in the recharge data.
 */
import { text } from '../../core/text/words';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityMonopolyData } from './ActivityMonopolyData';
import { packsOf } from './dots';
import { BOARD } from './rows';

const TITLE = 30033760; // 莲池小铺

export interface MonopolyShopView extends MonopolyShopViewSkin {}
/** Packs with dice. */
export class MonopolyShopView extends eventWindow<ActivityMonopolyData>({
  type: BOARD,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityMonopolyData): void {
    const theme = data.getThemeSuffix();
    this.commonWin.Title = text(TITLE);
    this.bannerImg.source = `xgtb_bm_giftBanner${theme}`;
    this.sloganImg.source = `xgtb_bm_giftSlogan${theme}`;
    // Rows are identified by shopId, so each pack in the list needs a different one.
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}
