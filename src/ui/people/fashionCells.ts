/*
 * Draws frames, card backgrounds and titles from a bare fashion id. Each cell resolves the id with
 * `lookOf` and passes the result to `showLook`, which decides between still picture and animated
 * figure.
 */
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showDecoration } from '../spine';
import { lookOf, showLook } from './look';

export interface HeadFrameItem extends HeadFrameItemSkin {}

/** Avatar frame; empty for id 0. */
export class HeadFrameItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    // Missing data fails the comparison too, so it's treated like id 0.
    const look = this.data > 0 ? lookOf(this.data) : undefined;
    this.visible = this.data > 0;
    if (look) showLook(this.image, this.figure, look);
  }
}

export interface PlayerBgItem extends PlayerBgItemSkin {}

/** Background of a player's card. */
export class PlayerBgItem extends HeadFrameItem {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The mask applies to the animated figure only, not to a still picture in `image`.
    this.figure.mask = this.maskImg;
  }
}

export interface TitleItem extends TitleItemSkin {}

/** A player's title, with its effect if it has one. */
export class TitleItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { image, figure, effect } = this;
    const look = this.data > 0 ? lookOf(this.data) : undefined;
    image.visible = this.data > 0;
    // A renderer can get new data, so both start hidden; `showLook` turns the figure on again if
    // the look has one.
    figure.visible = effect.visible = false;
    if (!look) return;
    showLook(image, figure, look);
    effect.visible = !!look.effect;
    if (look.effect) showDecoration(effect, look.effect);
  }
}
