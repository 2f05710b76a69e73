/*
 * Shows a buff's picture with its count, and can make the icon pop when something about the buff
 * changes.
 */
import { Component, Ease, Tween } from '../../engine';

export interface MiniBuffItem extends MiniBuffItemSkin {}
/** Small icon of a buff. */
export class MiniBuffItem extends Component {
  override touchEnabled = false;

  setData(picture: string, count: number): void {
    this.iconImg.source = picture;
    this.setCount(count);
  }

  setCount(count: number): void {
    this.countLabel.text = count > 1 ? String(count) : '';
  }

  playAnim(): void {
    // Starts at 1.8 times the size and dips slightly below 1 before it settles, because `backOut`
    // overshoots its target.
    Tween.get(this).set({ scaleX: 1.8, scaleY: 1.8 }).to({ scaleX: 1, scaleY: 1 }, 260, Ease.backOut);
  }
}
