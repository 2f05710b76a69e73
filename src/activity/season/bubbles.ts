import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, Tween } from '../../engine';
import type { Bubble } from './ActivitySeasonalLuckDrawData';

/** In frames: how long it rises, and how it floats then. */
const [RISE, SINK] = [7, 27];

interface Place {
  x: number;
  y: number;
}

export interface SeasonalDrawBubbleItem extends SeasonalDrawBubbleItemSkin {}
/** What a draw has brought. It rises out of the flower, and floats. */
export class SeasonalDrawBubbleItem extends Component {
  show({ reward, isHaveFragment }: Bubble, from: Place, delay: number): void {
    this.itemIcon.data = reward;
    this.fragmentGr.visible = isHaveFragment;
    this.visible = true;
    Object.assign(this.iconGr, { x: from.x - this.x, y: from.y - this.y, alpha: 0, ...scale(0.3) });
    const low = 6 + Math.random() * 10;
    chain(this.iconGr, [[delay], [0, { alpha: 1 }], [RISE, { x: 0, y: 0, ...scale(1) }, Ease.cubicOut]]).call(() =>
      chain(
        this.iconGr,
        [
          [SINK, { y: low }, Ease.sineInOut],
          [SINK, { y: 0 }, Ease.sineInOut],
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
