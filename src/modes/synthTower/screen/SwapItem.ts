import { Component, type DisplayObject, Ease, Tween } from '../../../engine';

export interface SwapItem extends SwapItemSkin {}
/** Swaps that fly to their counter. */
export class SwapItem extends Component {
  /** Pixels per ms. */
  static readonly FLY_SPEED = 0.8;

  setText(text: string): void {
    this.num.text = text;
  }

  /** Flies to a target, where it pops and disappears. */
  flyToTarget(target: DisplayObject, pace = 1): void {
    const there = target.parent!.localToGlobal(target.x, target.y);
    const { x, y } = this.parent!.globalToLocal(there.x, there.y);
    const time = Math.sqrt((x - this.x) ** 2 + (y - this.y) ** 2) / SwapItem.FLY_SPEED / pace;
    Tween.get(this)
      .set({ scaleX: 0.5, scaleY: 0.5 })
      .to({ scaleX: 1.2, scaleY: 1.2 }, 160, Ease.quadOut)
      .wait(200)
      .to({ x, y }, time, Ease.quadInOut)
      .to({ alpha: 0, scaleX: 1.6, scaleY: 1.6 }, 220, Ease.quadOut)
      .call(() => this.removeFromParent());
  }
}
