/*
 * Moves a reward from the bud to its bubble's place and lets it float there. The end of the rise
 * starts a second chain that repeats without end, so both hide and detached have to remove the
 * tweens.
 */
import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, Tween } from '../../engine';
import type { Bubble } from './ActivitySeasonalLuckDrawData';

/** Durations in frames of rising and floating. */
const [RISE, SINK] = [7, 27];
/** Vertical position of its centre. */
const REST = 66;

interface Place {
  x: number;
  y: number;
}

export interface SeasonalDrawBubbleItem extends SeasonalDrawBubbleItemSkin {}
/** Drawn reward in a bubble that rises from the flower and floats. */
export class SeasonalDrawBubbleItem extends Component {
  show({ reward, isHaveFragment }: Bubble, from: Place, delay: number): void {
    this.itemIcon.data = reward;
    this.fragmentGr.visible = isHaveFragment;
    this.visible = true;
    // Positions in the group are relative to the bubble, so its own position is subtracted. With
    // from.x = 300 and a bubble at 200, the icon starts at 166 and rises to 66.
    Object.assign(this.iconGr, { x: REST + from.x - this.x, y: REST + from.y - this.y, alpha: 0, ...scale(0.3) });
    const low = 6 + Math.random() * 10;
    chain(this.iconGr, [[delay], [0, { alpha: 1 }], [RISE, { x: REST, y: REST, ...scale(1) }, Ease.cubicOut]]).call(
      () =>
        chain(
          this.iconGr,
          [
            [SINK, { y: REST + low }, Ease.sineInOut],
            [SINK, { y: REST }, Ease.sineInOut],
          ],
          true,
        ),
    );
  }

  hide(): void {
    Tween.removeTweens(this.iconGr);
    this.visible = false;
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.iconGr);
  }
}
