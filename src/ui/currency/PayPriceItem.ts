/*
 * Writes a price into a label, either as cash with a currency sign or as a number of host coins
 * beside an icon. Both public setters work out the two amounts and leave the choice to one private
 * method, which asks the host flags each time.
 */
import { StringUtils } from '../../core/text/StringUtils';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, type Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Group, Image, Label } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';

/** A real-money price in the host's format. */
export class PayPriceItem<T = unknown> extends ItemRenderer<T> {
  /** Icons for hosts that take payment in their own currency. */
  static readonly RES_PROP_TTIOS = 'ui_prop_daoju_ttios';
  static readonly RES_PROP_MYIOS = 'ui_prop_daoju_myios';
  /**
   * `declare` creates types only. A real field could be set to undefined after the base
   * constructor and wipe out a part assigned there.
   */
  declare iconGr: Group;
  declare iconImage: Image;
  declare countLabel: Label;

  static cashToChannelCurrency = (): boolean => AppInfo.TTIOSPay || AppInfo.MYIOSPay;

  /** Shows the price of `count` purchases of a payment id. */
  setPriceById(id: number, count = 1, color?: number): void {
    // The cash price is multiplied here, while the coin conversion receives the count itself.
    this.showPrice(Util.getPayItemCash(id) * count, Util.getTTIOSPayItemCash(id, count), color);
  }

  setPrice(cash: number, color?: number): void {
    this.showPrice(cash, Util.changeRMBTOTTIOSPay(cash), color);
  }

  private showPrice(cash: number, coins: number, color: number | undefined): void {
    const inCoins = PayPriceItem.cashToChannelCurrency();
    // `CostItem` overrides this call to switch its skin state as well.
    this.showIcon(inCoins);
    if (inCoins) {
      this.iconImage.source = AppInfo.TTIOSPay ? PayPriceItem.RES_PROP_TTIOS : PayPriceItem.RES_PROP_MYIOS;
      this.countLabel.text = String(coins);
      return;
    }
    const sign = AppInfo.inChina ? '￥' : '$';
    // Rounds to cents and removes floating-point remains: 0.1 * 3 shows as 0.3. Trailing zeros are
    // not added, so 6.50 shows as 6.5.
    const amount = Math.round(cash * 100) / 100;
    // The colour applies to the sign only; the amount keeps the label's colour.
    this.countLabel.textFlow = TextFlowUtils.generateTextFlow(
      (color === undefined ? sign : StringUtils.addColor(sign, color)) + amount,
    );
  }

  /** Shows a text or text id instead of a price. */
  onlyShowText(words: Wording): void {
    this.showIcon(false);
    this.countLabel.text = text(words);
  }

  showIcon(shown: boolean): void {
    Util.setIncludeInLayoutVisible(this.iconGr, shown);
  }
}
