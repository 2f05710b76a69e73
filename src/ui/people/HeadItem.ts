import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Image } from '../../engine';
import { DEFAULT_HEAD, headOf, showLook } from './look';

export interface HeadData {
  /** Id of a head fashion. */
  id?: number;
  /** Address of the player's own picture; preferred to `id`. */
  url?: string;
}

export interface HeadItem extends HeadItemSkin {}

/** A player's avatar. */
export class HeadItem extends ItemRenderer<HeadData> {
  protected override dataChanged(): void {
    const { headImg, headSp, imageMask, rectMask } = this;
    const { id = 0, url = '' } = this.data ?? {};
    headImg.visible = true;
    imageMask.visible = rectMask.visible = headSp.visible = false;
    headSp.mask = null;
    if (url) this.showPicture(url);
    else if (id > 0) {
      const look = headOf(id);
      showLook(headImg, headSp, look);
      if (!look.figure) return;
      rectMask.visible = true;
      headSp.mask = rectMask;
    } else headImg.source = DEFAULT_HEAD;
  }

  /** Shows the default head until the picture is loaded, or if it cannot be loaded. */
  private showPicture(url: string): void {
    if (this.headImg.source === url) return;
    this.headImg.source = DEFAULT_HEAD;
    Image.getAsset(url, (texture) => {
      if (texture && this.data?.url === url) this.headImg.source = url;
    });
  }
}
