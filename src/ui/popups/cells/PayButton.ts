/*
 * Shows a price on a button and picks the button's look from the coin icon that the price ends up
 * with. A price setter goes back to the yellow look, lets payPriceItem fill in the price and its
 * icon, and then turns green if that icon is a platform coin. The picture and hasChangeGreenStyle
 * together hold the current look, so both change in the same methods.
 */
import { text, type Wording } from '../../../core/text/words';
import { Button, type DisplayObject, type Image, type Label } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { PayPriceItem } from '../../currency/PayPriceItem';

const YELLOW = 'common_btn_yellow';
const GREEN = 'common_btn_navyblue';
const PLATFORM_COINS: unknown[] = [PayPriceItem.RES_PROP_TTIOS, PayPriceItem.RES_PROP_MYIOS];

/** Button that shows a price. Uses another design for prices in the host's own currency. */
export class PayButton extends Button {
  /**
   * These parts are only declared, so the class emits no field initializers that could overwrite
   * them with undefined.
   */
  declare buttonImg: Image;
  declare payPriceItem: PayPriceItem;
  declare sp?: DisplayObject;
  declare extraLabel?: Label;
  forceGreenStyleOnTTIOSPay = false;
  private hasChangeGreenStyle = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    if (this.forceGreenStyleOnTTIOSPay && (AppInfo.TTIOSPay || AppInfo.MYIOSPay)) this.changeGreenStyle();
    if (this.sp) this.sp.visible = true;
  }

  setPriceById(payId: number, count = 1, color?: number): void {
    // The reset has to come before the check, which acts only on a yellow button not yet marked as
    // green. Without it, a button that once showed a platform coin would stay green for an
    // ordinary price.
    this.changeYellowStyle();
    this.payPriceItem.setPriceById(payId, count, color);
    this.updateButtonStyleCheck(this.payPriceItem.iconImage);
  }

  setPrice(amount: number, color?: number): void {
    this.changeYellowStyle();
    this.payPriceItem.setPrice(amount, color);
    this.updateButtonStyleCheck(this.payPriceItem.iconImage);
  }

  onlyShowText(text: string): void {
    // Leaves the look alone, so a green button stays green under the new text.
    this.payPriceItem.onlyShowText(text);
  }

  updateButtonStyleCheck(icon: Image): void {
    if (!this.hasChangeGreenStyle && this.isShowTTIOSDiamond(icon) && this.isOrangeStyle()) this.changeGreenStyle();
  }

  isShowTTIOSDiamond(icon: Image): boolean {
    // The parent's visibility decides if there is a parent; the icon's own flag counts only
    // without one. A hidden group can therefore still hold a coin picture without turning the
    // button green.
    return (icon.parent ?? icon).visible && PLATFORM_COINS.includes(icon.source);
  }

  isOrangeStyle(): boolean {
    return this.buttonImg.source === YELLOW;
  }

  changeGreenStyle(): void {
    this.hasChangeGreenStyle = true;
    this.look(GREEN, 0x0b564c, 0);
  }

  changeYellowStyle(): void {
    this.hasChangeGreenStyle = false;
    this.look(YELLOW, 0x5c3b24, 1);
  }

  protected look(picture: string, color: number, effect: number): void {
    const { countLabel } = this.payPriceItem;
    this.buttonImg.source = picture;
    countLabel.textColor = color;
    // Hides sp through alpha, while its visible flag stays as childrenCreated set it.
    if (this.sp) this.sp.alpha = effect;
  }

  /** Sets the extra label to a text or text id. */
  setExtraLabelText(words: Wording): void {
    if (this.extraLabel) this.extraLabel.text = text(words);
  }
}
