import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, type Image, Tween } from '../../engine';

/** Flower with four petals. When it is complete, the wheel starts. */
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

  /** Rotation of a petal that is still missing: 0 for the next one, 1 for the one after it. */
  rotationOf(missing: number): number {
    return this.petals[Math.min(this.count + missing, this.petals.length - 1)].rotation;
  }

  /** Adds a petal. After the last one, the whole flower rotates. */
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
