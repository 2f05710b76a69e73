import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { setGray } from '../../core/ui/looks';
import { type CostItem, type CostItemData, CostType } from '../currency';
import { PayButton } from '../popups/cells/PayButton';

const GREEN = 'common_btn_navyblue';
const ON_GREEN = 0x0b564c;

/** Buy button with the price of a shop entry: items, free, or an advert. */
export class CostButton extends PayButton {
  declare payPriceItem: CostItem;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.showEffect(false);
  }

  setCostData(cost: CostItemData): void {
    this.changeYellowStyle();
    this.payPriceItem.data = cost;
    this.updateButtonStyleCheck(this.payPriceItem.iconImage);
    this.payPriceItem.showIcon(true);
  }

  setFree(): void {
    // The price keeps the colour that it has with its first data.
    this.changeYellowStyle();
    this.payPriceItem.data = { costType: CostType.FREE };
    this.look(GREEN, ON_GREEN, 0);
    this.payPriceItem.showIcon(false);
  }

  /** Also ends the link to an item of the previous price, whose number would change the colour again. */
  override changeYellowStyle(): void {
    super.changeYellowStyle();
    this.payPriceItem.data = { costType: CostType.NONE };
  }

  /** Grey where the host has no adverts. A tap then says so. */
  setAd(): void {
    this.changeYellowStyle();
    this.payPriceItem.onlyShowText(text(30020141)); // 领取
    this.payPriceItem.iconImage.source = 'common_bm_shipin2_L';
    this.look(GREEN, ON_GREEN, 0);
    this.payPriceItem.showIcon(true);
    setGray(this.buttonImg, !GameModules.AdModel?.hasAdverts());
  }

  protected override look(picture: string, color: number, effect: number): void {
    super.look(picture, color, effect);
    setGray(this.buttonImg, false);
  }

  override onlyShowText(text: string): void {
    this.changeYellowStyle();
    super.onlyShowText(text);
  }

  /** Whether the button shines. */
  showEffect(shown: boolean): void {
    if (this.sp) this.sp.visible = shown;
  }
}
