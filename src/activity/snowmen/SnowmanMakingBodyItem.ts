/*
 * Draws a snowman from stacked pictures and animates it. `init` sets the whole picture;
 * `playPartAni` then stresses one part and `hop` moves the whole figure, so a new part has to be
 * set through `init` before it is animated.
 */
import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, type Image } from '../../engine';
import { PartType } from './rows';

const BODY = 'sxhd_zz_bm_xrdi';

export interface SnowmanMakingBodyItem extends SnowmanMakingBodyItemSkin {}
/** A snowman made of separate pictures: part type → picture; 0 is the body. */
export class SnowmanMakingBodyItem extends Component {
  private get parts(): readonly [type: PartType, image: Image][] {
    return [
      [PartType.Eyes, this.eyesImg],
      [PartType.Nose, this.noseImg],
      [PartType.Mouth, this.mouthImg],
      [PartType.Hat, this.hatImg],
      [PartType.Scarf, this.scarfImg],
      [PartType.Clothes, this.clothesImg],
    ];
  }

  init(pictures: Readonly<Record<number, string | undefined>>): void {
    this.bodyImg.source = pictures[0] ?? BODY;
    for (const [type, image] of this.parts) {
      chain(image, [[0, scale(1)]]);
      // `playPartAni` may have been interrupted at another size, so the scale is set back to 1.
      image.setScale(1);
      image.source = pictures[type] ?? '';
    }
  }

  /** Animates a part that was just added. */
  playPartAni(type: number): void {
    const image = this.parts.find(([one]) => one === type)?.[1];
    // Nothing to animate if the type has no picture here, for example after a part was taken off.
    if (!image?.source) return;
    chain(image, [
      [0, scale(1.5)],
      [2, scale(1)],
      [3, scale(0.9)],
      [3, scale(1.1)],
      [3, scale(1)],
    ]);
  }

  /** Hops when touched. */
  hop(): void {
    // The figure rests at y = 440: it rises by 36 to 404 and comes back. Another resting position
    // in the skin would need both numbers changed.
    chain(this.figure, [
      [2, { scaleX: 1.06, scaleY: 0.92 }, Ease.sineOut],
      [5, { scaleX: 0.96, scaleY: 1.05, y: 404 }, Ease.sineOut],
      [4, { scaleX: 1, scaleY: 1, y: 440 }, Ease.sineIn],
      [2, { scaleX: 1.05, scaleY: 0.94 }],
      [4, scale(1), Ease.sineOut],
    ]);
  }
}
