/*
 * Lists the packs of the egg event in a window. Opening sets the title and then lets the base
 * class continue; a recharge or purchase message leads to a new draw, which builds the rows again
 * from the current purchase counts and identifies them by `shopId`.
 */
import { text } from '../../core/text/words';
import { eventWindow } from '../base/eventWindow';
import type { ActivitySmashEggsDate } from './ActivitySmashEggsDate';
import { packsOf } from './dots';
import { EGGS } from './rows';

const TITLE = 30034001; // 灵木小铺

export interface SmashEggsShopView extends SmashEggsShopViewSkin {}
/** Packs with hammers. */
export class SmashEggsShopView extends eventWindow<ActivitySmashEggsDate>({
  type: EGGS,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    super.OnOpen();
  }

  protected draw(data: ActivitySmashEggsDate): void {
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}
