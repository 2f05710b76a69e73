/*
 * Draws one gourd card from the `GourdCard` assigned to it: name, frame, icon, success rate and
 * the number the player owns. `dataChanged` fills everything and subscribes to the change message
 * of that item, after which `updateCount` redraws the number alone whenever the message arrives. A
 * card that asks for it also plays its entrance, delayed by its own `animWaitTime`.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { percent } from '../../../ui/values/percent';
import type { Gourd } from './gourds';

/** A gourd that the player can throw, with its probability of success. */
export interface GourdCard extends Omit<Gourd, 'nameColor' | 'scale'> {
  quality: number;
  nameStrokeColor: number;
  /** In 1/10000. */
  rate: number;
  /** Delay in ms before the card is turned over. */
  animWaitTime: number;
  isPlayShowAnim: boolean;
}

/**
 * A negative x mirrors the card while its height stays positive: `size(-0.4)` gives scaleX -0.4
 * and scaleY 0.4.
 */
const size = (x: number, y = Math.abs(x)) => ({ scaleX: x, scaleY: y });

export interface DungeonPetSoulCatchItem extends DungeonPetSoulCatchItemSkin {}
export class DungeonPetSoulCatchItem extends ItemRenderer<GourdCard> {
  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { itemId, frame, icon, iconScale, nameStrokeColor, numBgColor, rate } = data;
    // The renderer can receive another gourd later, so the subscription to the previous item has
    // to go before the new one is added.
    MessageCenter.ins().removeAll(this);
    MessageCenter.ins().addListener(`${MessageDef.ITEM_CHANGE}${itemId}`, this.updateCount, this);
    this.nameLab.text = ResDataPath.GetItemNameById(itemId);
    this.nameLab.strokeColor = nameStrokeColor;
    this.frameBg.source = frame;
    this.itemIcon.source = icon;
    this.itemIcon.scaleX = this.itemIcon.scaleY = iconScale;
    this.numBg.tint = numBgColor;
    this.rateLab.text = percent(rate, 2);
    this.updateCount();
    if (data.isPlayShowAnim) this.playShowAnim();
  }

  private updateCount(): void {
    this.numLab.text = String(GameModules.ItemModel.GetItemCount(this.data.itemId));
  }

  /** The card grows and turns over twice. */
  playShowAnim(): void {
    // Each change of sign in scaleX, here 0.1, -0.4, 0.75, -1.1 and 1, passes through zero and
    // looks like half a turn. The moves take 533 ms together after the wait.
    chain(this.animGr, [])
      .set({ visible: false, ...size(0.1) })
      .wait(this.data.animWaitTime)
      .set({ visible: true })
      .to(size(-0.4), 100)
      .to(size(0.75), 133)
      .to(size(-1.1), 133)
      .to(size(1), 167);
  }
}
