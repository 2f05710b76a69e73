/*
 * Draws a pack from its row and buys it on a click. Price, remaining purchases and availability
 * come from the helpers in `packs`, so the cell keeps no state of its own and is redrawn
 * completely whenever its data changes. Derived classes can replace the purchase, the limit text
 * or the shine of the button.
 */
import { GameConst } from '../../core/constants/GameConst';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { buyPack, canBuy, isFreeNow, leftOf, type PackRow, showPrice } from './packs';

const LABEL = 0x735531;

export interface PackCell extends PackCellSkin {}
/** A pack of several items with a price and a purchase limit. */
export class PackCell<Pack extends PackRow = PackRow> extends ItemRenderer<Pack> {
  /** Whether the button of packs for money shines. */
  protected readonly shines: boolean = false;

  static getLableIdByLimitType = (type: number): number => GameConst.LimitTypeLableId[type] ?? 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => this.buy());
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { shopId, payId, name, rewards, showMultiple = 0 } = data;
    const isOpen = canBuy(data);
    this.nameLab.text = text(name);
    this.rewardList.updateData(rewards);
    // The price is looked up by `shopId`, because `id` of a pack row is the activity.
    showPrice(this.buyBtn, { id: shopId, payId });
    this.buyBtn.showEffect(this.shines && payId > 0);
    UIUtils.ShowRedPoint(this.buyBtn, isFreeNow(data));
    this.showLimit(data);
    // Packs without a limit type stay 'normal' even when `leftOf` gives 0, though the red dot
    // above is then gone.
    this.currentState = isOpen ? 'normal' : 'soldOut';
    this.worthGroup.visible = showMultiple > 0;
    this.worthLab.text = `${showMultiple}%`;
  }

  protected showLimit(pack: Pack): void {
    const label = text(PackCell.getLableIdByLimitType(pack.limitType));
    UIUtils.setLeftTimesLabel(this.leftLab, leftOf(pack), undefined, label, !pack.limitType, LABEL);
  }

  /** Override if the pack is not sold by the shop. */
  protected buy(): void {
    buyPack(this.data.shopId);
  }
}
