import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, type Image, Tween } from '../../engine';

/** The flower of four petals. When it is whole, the wheel turns. */
export interface SeasonalDrawFragmentLayer extends SeasonalDrawFragmentLayerSkin {}
export class SeasonalDrawFragmentLayer extends Component {
  private count = 0;

  private get petals(): Image[] {
    return [this.fragment_0, this.fragment_1, this.fragment_2, this.fragment_3];
  }

  init(count: number): void {
    this.count = Math.min(count, this.petals.length);
    for (const [i, petal] of this.petals.entries()) {
      Tween.removeTweens(petal);
      petal.setScale(1);
      petal.visible = i < this.count;
    }
  }

  getShowCount(): number {
    return this.count;
  }

  /** Where the next petal comes to lie, and how it is turned. */
  get nextPetal(): Image {
    return this.petals[Math.min(this.count, this.petals.length - 1)];
  }

  /** One more petal grows. The last one lets the whole flower turn. */
  grow(): void {
    const petal = this.petals[this.count];
    if (!petal) return;
    this.count++;
    petal.visible = true;
    petal.setScale(0.24);
    chain(petal, [
      [3, scale(1.21), Ease.cubicOut],
      [3, scale(1.25)],
      [4, scale(0.97), Ease.cubicOut],
      [4, scale(1)],
    ]);
    if (this.count < this.petals.length) return;
    this.flower.rotation = 0;
    chain(this.flower, [[12], [8, scale(1.3), Ease.cubicOut], [22, { rotation: 360, ...scale(1) }, Ease.cubicInOut]]);
  }
}
