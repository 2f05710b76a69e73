import { scale } from '../../../core/effects/chain';
import { Component, type Container, type DisplayObject, Ease, Label, Tween } from '../../../engine';
import type { Point } from '../geometry';

/** Duration of a frame in ms. */
const FRAME = 17;
const [RISE, RISE_TIME] = [100, 900];
const [LIFT, FADE, STAYS] = [50, 300, 1000];

/** Scales an object up and down. Continue the returned tween with `call`. */
export const PlayScaleAnim = (object: DisplayObject): Tween =>
  Tween.get(object, { override: true })
    .set({ alpha: 0, ...scale(0.5) })
    .to({ alpha: 1, ...scale(1.2) }, 3 * FRAME)
    .to(scale(1.4), FRAME)
    .to(scale(1.47), 7 * FRAME)
    .to(scale(0.88), 5 * FRAME)
    .to(scale(1), 5 * FRAME);

/** A text rises from a point of a layer and disappears. `pace` is the speed of the game. */
export function CreateFlyLabel(text: string, { x, y }: Point, layer: Container, pace: number): Label {
  const label = Object.assign(new Label(), {
    text,
    size: 45,
    bold: true,
    textColor: 0xfff0a8,
    stroke: 3,
    strokeColor: 0x7d2f26,
    textAlign: 'center',
    verticalAlign: 'middle',
    width: 2 * RISE,
    height: RISE,
    x: x - RISE,
    y: y - RISE / 2,
  });
  layer.addChild(label);
  Tween.get(label)
    .to({ y: label.y - RISE }, RISE_TIME / pace)
    .call(() => label.removeFromParent());
  return label;
}

export interface SwapItem extends SwapItemSkin {}
/** Swaps that fly to their counter. */
export class SwapItem extends Component {
  /** Pixels per ms. */
  static readonly FLY_SPEED = 0.8;

  setText(text: string): void {
    this.num.text = text;
  }

  flyToTarget(target: DisplayObject, arrived: () => void, pace = 1): void {
    const there = target.parent!.localToGlobal(target.x, target.y);
    this.flyTo(this.parent!.globalToLocal(there.x, there.y), arrived, pace);
  }

  flyTo({ x, y }: Point, arrived: () => void, pace = 1): void {
    const time = Math.sqrt((x - this.x) ** 2 + (y - this.y) ** 2) / SwapItem.FLY_SPEED / pace;
    Tween.get(this).to({ x, y }, time, Ease.quadInOut).call(arrived);
  }

  playHideSwapTextAnim(): void {
    Tween.get(this.num).to({ alpha: 0 }, FADE);
  }
}

export interface SynthTowerAddSwapItem extends SynthTowerAddSwapItemSkin {}
/** Shows the number of swaps found in a pot. */
export class SynthTowerAddSwapItem extends Component {
  Play(source: DisplayObject, count: number): void {
    const there = source.localToGlobal(0, 0);
    const { x, y } = this.parent!.globalToLocal(there.x, there.y);
    this.labCount.text = `+${count}`;
    Object.assign(this, { x, y, alpha: 0 });
    Tween.get(this)
      .to({ y: y - LIFT, alpha: 1 }, FADE)
      .wait(STAYS)
      .to({ alpha: 0 }, FADE)
      .call(() => this.removeFromParent());
  }
}
