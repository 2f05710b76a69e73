/*
 * Base cell for shop entries: it fills in title, state and price whenever its data changes, and
 * passes taps on to `buy` from `entries`. Subclasses extend `dataChanged` and can replace the
 * `buy` method.
 */
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Label } from '../../../engine';
import { showPrice } from '../../../ui/shop/packs';
import type { CostButton } from '../../../ui/trade';
import type { ShopRow } from '../rows';
import { buy, isSoldOut, titleOf } from './entries';

/** Shop cell. The skin has the states "normal" and "soldOut". */
export class ShopCell<T = ShopRow> extends ItemRenderer<T> {
  declare nameLab: Label;
  declare buyBtn: CostButton;

  protected get row(): ShopRow {
    return this.data as ShopRow;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(this.buy, this);
    // While the entry is on sale, only the button buys. This path calls the imported `buy`, so
    // overrides in subclasses do not affect it.
    this.addClickEvent(() => isSoldOut(this.row) && buy(this.row));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    this.nameLab.text = titleOf(this.row);
    this.currentState = isSoldOut(this.row) ? 'soldOut' : 'normal';
    showPrice(this.buyBtn, this.row);
  }

  protected buy(): void {
    buy(this.row);
  }
}
