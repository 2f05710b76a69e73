/*
 * Lets the player pick a count from 1 to 99 for a paid shop row and pays for it at once. `OnOpen`
 * looks up the row and connects the number input to the price and token display; buying sends the
 * count and closes the window.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ShopRow } from '../rows';
import { shopRow } from '../tables';

const BUY = 30020080; // 购买
const MOST = 99;

export interface ShopMultiPayPanel extends ShopMultiPayPanelSkin {}
/** Buys several packs of tokens with a single payment. */
export class ShopMultiPayPanel extends BaseEuiView {
  private row: ShopRow | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, this.buy);
  }

  protected override OnOpen(shopId: number): void {
    this.row = shopRow(shopId);
    this.commonWin.Title = text(BUY);
    if (!this.row) {
      this.CloseSelf();
      return;
    }
    // Set only once the row is found, because `showCount` reads it unchecked.
    this.numInput.setNumChangeEvent(() => this.showCount());
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: MOST, isDark: true, isHideMaxMinBtn: true };
  }

  private showCount(): void {
    const { RechargeModel: recharge } = GameModules;
    const { nowNum: count } = this.numInput;
    const { payId = 0 } = this.row!;
    this.buyBtn.setPriceById(payId, count);
    const token = recharge.getTokenId(recharge.getRechargeArea());
    // A pack worth 60 tokens shows 180 for a count of 3.
    const tokens = { id: token, count: recharge.getTokenCount(payId, token) * count };
    this.itemList.updateData([tokens]);
  }

  private buy(): void {
    const { nowNum: count } = this.numInput;
    // An empty or zero count sends nothing and leaves the window open.
    if (!count) return;
    GameModules.RechargeModel.sendRecharge(this.row!.payId!, count);
    this.CloseSelf();
  }
}
