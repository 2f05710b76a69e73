import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Label } from '../../engine';
import { system } from '../../engine';

/** A price in money, in the way in which the host writes it. */
export class PayPriceItem<T = unknown> extends ItemRenderer<T> {
  declare countLabel: Label;

  /** Some hosts have a currency of their own, with a sign. */
  static cashToChannelCurrency = (): boolean => system.runtime === 'jd';

  setPrice(cash: number): void {
    this.countLabel.text = PayPriceItem.cashToChannelCurrency() ? String(cash * 10) : `¥${cash}`;
  }
}
