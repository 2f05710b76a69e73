/*
 * Sells or dismisses a number of one item from the bag; the item type only changes the wording and
 * whether a confirmation is needed. OnOpen stores the id and gives numInput its range, and each
 * change of the number runs showCount, which draws the items and the proceeds. onSell sends the
 * request, for precious items only after a question.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { showInColumns } from '../columns';
import { CostType } from '../currency';
import { UserWarn } from '../popups/warn/UserWarn';

/** Item type that is dismissed instead of sold. */
export const DISMISSED = 43;
/** Minimum quality that requires a confirmation. */
const PRECIOUS = 7;

export interface CommonSellItemPanel extends CommonSellItemPanelSkin {}

/** Dialog for selling a chosen number of an item. */
export class CommonSellItemPanel extends BaseEuiView {
  private _itemId = -1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.sellBtn, this.onSell);
  }

  protected override OnOpen(itemId: number): void {
    const item = GameModules.Config.AssetsConfig?.[itemId];
    if (!item) {
      this.CloseSelf();
      return;
    }
    // Must precede the data of numInput, because the listener reads this id in showCount.
    this._itemId = itemId;
    const dismissed = item.type === DISMISSED;
    this.commonWin.Title = this.sellBtn.label = text(dismissed ? 30080344 : 30031811); // 遣散 / 出售
    this.priceLabel.text = text(dismissed ? 30031819 : 30031815); // 遣散可得 / 出售可得
    this.numInput.setNumChangeEvent(() => this.showCount(this.numInput.nowNum));
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: GameModules.ItemModel?.GetItemCount(itemId), isDark: true };
  }

  protected override playerChanged(): void {
    // The maximum follows the number owned: with 8 chosen and 5 left, the choice drops to 5.
    this.numInput.maxNum = GameModules.ItemModel?.GetItemCount(this._itemId);
    this.numInput.minNum = 1;
  }

  private showCount(count: number): void {
    const price = GameModules.Config.AssetsConfig?.[this._itemId]?.price;
    showInColumns(this.itemList, [{ id: this._itemId, count }], 1);
    Util.setIncludeInLayoutVisible(this.priceGroup, !!price);
    // Items without a price show no proceeds. Otherwise a price of 50 and a number of 4 give 200.
    if (!price) return;
    const cost = { costId: price.id, costCount: price.count * count, costType: CostType.Prop, notChangeColor: true };
    showInColumns(this.costList, [cost], 1);
  }

  private onSell(): void {
    const item = GameModules.Config.AssetsConfig?.[this._itemId];
    // Read before the question, so the sale uses the number that was chosen when the button was
    // tapped.
    const count = this.numInput.nowNum;
    const sell = () => {
      GameModules.ItemModel?.sendSaleItem(this._itemId, count);
      this.CloseSelf();
    };
    // Quality 6 is sold at once and quality 7 asks first, while items to be dismissed never ask.
    // CloseSelf is part of sell, so the dialog stays open behind the question.
    if (!item || count <= 0) this.CloseSelf();
    else if (item.quality < PRECIOUS || item.type === DISMISSED) sell();
    else {
      const ask = text(30031814); // 这件道具十分珍贵，出售后无法找回，确定要出售吗？
      UserWarn.ins().showWarnLabel(ask, { func: sell });
    }
  }
}
