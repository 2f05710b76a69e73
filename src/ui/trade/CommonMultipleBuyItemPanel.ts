/*
 * Asks for a number and hands it to a callback, without knowing what the action is. The caller
 * passes titles, items, maximum and unit price to OnOpen. The listener on numInput keeps the
 * number in curCount and redraws the cost, and onBuy passes that number on and closes the window.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { showInColumns } from '../columns';
import { CostType } from '../currency';
import type { Stack } from '../rows';

export interface MultipleBuyOptions {
  title?: string;
  btnLab?: string;
  /** Receives the chosen number. */
  callback?: (count: number) => void;
  itemList: readonly Stack[];
  maxCount: number;
  /** Price of a single one. */
  oneCost?: Stack;
}

export interface CommonMultipleBuyItemPanel extends CommonBuyItemPanelSkin {}

/** Lets the player choose how often to perform an action with items. */
export class CommonMultipleBuyItemPanel extends BaseEuiView {
  private curCount = 1;
  private callback: ((count: number) => void) | undefined;

  constructor() {
    super();
    // Borrows the skin of the buy dialog, which supplies the parts named in the interface above.
    this.skinName = 'CommonBuyItemPanelSkin';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, this.onBuy);
  }

  protected override OnOpen({ title, btnLab, callback, itemList, maxCount, oneCost }: MultipleBuyOptions): void {
    this.commonWin.Title = title ?? text(30020040); // 兑换
    this.buyBtn.label = btnLab ?? text(30020080); // 购买
    this.callback = callback;
    showInColumns(this.itemList, itemList, 3);
    // Set before the data, whose arrival calls it and so fills curCount and the cost list.
    this.numInput.setNumChangeEvent(() => {
      this.curCount = this.numInput.nowNum;
      this.showCost(oneCost);
    });
    // A maximum of 0 leaves the number at 0, not at the minimum of 1.
    this.numInput.data = { initNum: Math.min(maxCount, 1), minNum: 1, maxNum: maxCount, isDark: true };
  }

  private showCost(cost: Stack | undefined): void {
    // Without a price the list is emptied. With a price of 20 and a number of 3 it shows 60.
    const costs = cost ? [cost] : [];
    showInColumns(
      this.costList,
      costs.map(({ id, count }) => ({
        costId: id,
        costCount: count * this.curCount,
        costType: CostType.Prop,
        notChangeColor: true,
      })),
      1,
    );
  }

  private onBuy(): void {
    const { callback, curCount } = this;
    // With 0 chosen the window just closes and the callback is not called.
    if (curCount > 0) callback?.(curCount);
    this.CloseSelf();
  }
}
