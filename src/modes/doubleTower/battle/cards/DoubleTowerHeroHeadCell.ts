import { chain, FRAME, scale } from '../../../../core/effects/chain';
import { say } from '../../../../core/text/say';
import { TimerManager } from '../../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { Ease, Tween } from '../../../../engine';
import { DoubleTowerConst } from '../../constants';
import type { Point } from '../show';

/** A card that is offered. */
export interface OfferedHero {
  id: number;
  level: number;
  /** Star level of the hero on the chariot; 0 if the hero is not placed. */
  star: number;
  /** Heroes on the chariot recommend his occupation. */
  isAdvised?: boolean;
  /** Plays the animation of a new card. */
  isNew?: boolean;
}

const OFFSETS: readonly (readonly [frames: number, y: number][])[] = [
  [
    [10, 1.4],
    [30, -3.5],
    [20, 0],
  ],
  [
    [30, -5],
    [30, 0],
  ],
  [
    [20, 3.5],
    [30, -1.4],
    [10, 0],
  ],
];
const [CARD_Y, FLIGHT] = [100, 9];

export interface DoubleTowerHeroHeadCell extends DoubleTowerHeroHeadCellSkin {}
/** A hero's card in the player's hand. */
export class DoubleTowerHeroHeadCell extends ItemRenderer<OfferedHero> {
  protected override dataChanged(): void {
    const { id, level, star, isAdvised, isNew } = this.data;
    // The previously taken card was hidden.
    this.visible = true;
    this.face.data = { id, curLv: level };
    this.starImg.visible = star > 0;
    if (star) this.starImg.source = DoubleTowerConst.DTHeroStarIcon[star + 1] ?? '';
    this.adviceGroup.visible = !!isAdvised && !star;
    this.tellLab.text = star ? say('升至{0}星', star + 1) : say('上船');
    this.tellLab.textColor = star ? 0xffe27a : 0xffffff;
    if (isNew) this.playCardBackShowAnim();
    else this.rest();
  }

  /** Shows the back of the card and turns it over. Each card starts a little later. */
  playCardBackShowAnim(): void {
    this.card.visible = this.tellLab.visible = false;
    const { backImg: back } = this;
    Object.assign(back, { visible: false, y: CARD_Y - 43, ...scale(0.33) });
    chain(back, [
      [2 * this.itemIndex],
      [0, { visible: true }],
      [3, { y: CARD_Y + 1.4, ...scale(1) }],
      [2, { scaleX: 0.05, scaleY: 1.07 }],
      [0, { visible: false }],
    ]).call(() => this.playCardFrontShowAnim());
  }

  playCardFrontShowAnim(): void {
    this.card.visible = this.tellLab.visible = true;
    this.flashImg.alpha = 0.9;
    Tween.get(this.flashImg, { override: true }).to({ alpha: 0 }, 8 * FRAME);
    chain(this.card, [
      [0, { y: CARD_Y - 15, ...scale(1.08) }],
      [3, { y: CARD_Y - 0.8, ...scale(0.97) }],
      [7, { y: CARD_Y, ...scale(1) }],
    ]).call(() => this.rest());
  }

  private rest(): void {
    this.card.visible = this.tellLab.visible = true;
    this.backImg.visible = false;
    this.playCardIdelAnim();
    this.riseGroup.visible = this.riseSp.visible = this.data.star > 0;
    if (this.data.star) this.playUpStarAnim();
  }

  /** Moves the three cards up and down, with different delays. */
  playCardIdelAnim(): void {
    const steps = OFFSETS[this.itemIndex % OFFSETS.length] ?? OFFSETS[0];
    Object.assign(this.card, { y: CARD_Y, ...scale(1) });
    chain(
      this.card,
      steps.map(([frames, y]) => [frames, { y: CARD_Y + y }, Ease.sineInOut] as const),
      true,
    );
  }

  /** Highlights the card of a hero who can get a star. */
  playUpStarAnim(): void {
    this.riseSp.play('a_1');
    chain(
      this.riseImg,
      [
        [0, scale(1)],
        [5, { scaleX: 1.2, scaleY: 0.8 }],
        [3, { scaleX: 0.8, scaleY: 1.2 }],
        [4, { scaleX: 1.15, scaleY: 0.85 }],
        [3, scale(1)],
        [15],
      ],
      true,
    );
  }

  /** Moves to a point and shrinks to the size of a hero on a seat. */
  playFlyToAnim({ x, y }: Point): Tween {
    Tween.removeTweens(this.card);
    this.tellLab.visible = this.riseGroup.visible = this.riseSp.visible = false;
    return Tween.get(this, { override: true })
      .to({ scaleX: 1.12, scaleY: 1.12 }, 2 * FRAME, Ease.cubicOut)
      .to({ x, y, scaleX: 0.25, scaleY: 0.25, rotation: 8 }, FLIGHT * FRAME, Ease.quadIn);
  }

  protected override detached(): void {
    super.detached();
    TimerManager.ins().removeAll(this);
    for (const part of [this, this.card, this.backImg, this.riseImg, this.flashImg]) Tween.removeTweens(part);
  }
}
