import { chain, scale } from '../../core/effects/chain';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, type Image } from '../../engine';
import { playOnce } from '../../ui/spine';
import { Found } from './rules';

// Pictures of objects that can be found.

export const pictureOf: Record<number, string> = {
  [Found.Mark]: 'qybx_cj_icon_pztsgreen',
  [Found.Key]: 'qybx_cj_icon_yaoshi',
};

export interface Slot {
  /** Content of the slot. */
  status?: Found;
  isOpen: boolean;
}

export interface BoxDrawBoxSlotItem extends BoxDrawBoxSlotItemSkin {}
/** A slot of the board. It bursts open when the player has seen it closed. */
export class BoxDrawBoxSlotItem extends ItemRenderer<Slot> {
  private wasOpen = true;

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.lockGr, 0.9);
  }

  protected override dataChanged(): void {
    const { status = 0, isOpen } = this.data;
    this.iconImg.source = pictureOf[status] ?? '';
    this.iconImg.visible = isOpen;
    this.lockGr.visible = !isOpen;
    if (isOpen && !this.wasOpen) {
      void playOnce(this.clickSp);
      chain(this.iconImg, [
        [0, scale(0.1)],
        [10, scale(1.1), Ease.sineIn],
        [6, scale(1), Ease.sineOut],
      ]);
    } else if (!isOpen) this.clickSp.visible = false;
    this.wasOpen = isOpen;
  }
}

export interface BoxDrawBoxQualityItem extends BoxDrawBoxQualityItemSkin {}
/** Progress towards one of the higher box levels. */
export class BoxDrawBoxQualityItem extends ItemRenderer<{ barImg: string; max: number; cur: number }> {
  protected override dataChanged(): void {
    const { barImg, max, cur } = this.data;
    this.bar.maximum = max;
    this.bar.value = cur;
    (this.bar.thumb as Image).source = barImg;
  }
}
