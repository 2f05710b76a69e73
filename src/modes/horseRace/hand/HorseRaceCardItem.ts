/*
 * Draws one card of the hand and animates its selection, drawing and playing. Assigning `data`
 * fills the card and starts the draw animation for new cards, while `init` sets the face directly
 * for cards that a layout places. Movement is applied to `rootGroup`, so the position of the item
 * itself stays free for the hand that arranges it.
 */
import { chain, FRAME, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, type Stage, Tween } from '../../../engine';
import { keepReadable } from '../../../ui/readable';
import { playOnce } from '../../../ui/spine';
import type { EffectType } from '../consts';
import type { Card } from '../messages';

export interface HandCard {
  sData: Card;
  /** True for a newly drawn card. */
  isDraw: boolean;
}

/**
 * Offset in px of a selected card; negative y is upwards.
 */
const RAISED = -51;

export interface HorseRaceCardItem extends HorseRaceCardItemSkin {}
/** A card. Selected cards are raised. */
export class HorseRaceCardItem extends ItemRenderer<HandCard> {
  isSelected = false;
  /** False once the card was played. */
  isActive = true;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.smallLab);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { value, effect } = this.data.sData;
    this.updateUI(value, effect);
    if (this.data.isDraw) this.draw();
  }

  init({ num, type }: { num: number; type: number }): void {
    this.updateUI(num, type);
  }

  /**
   * A type of 0 means a plain number card. Any other type switches the skin state and looks up the
   * icon of that effect; without an icon the image keeps its source.
   */
  updateUI(num: number, type: EffectType | number): void {
    this.numberLab.text = this.smallLab.text = `${num}`;
    this.currentState = type ? 'prop' : 'normal';
    const icon = type ? GameModules.Config.HorseRacePropCardConfig?.[type]?.icon : undefined;
    if (icon) this.bigIconImg.source = `${icon}_L_png`;
  }

  /**
   * Without an argument this toggles. An unchanged state returns early, so repeated calls during a
   * slide do not restart the animation.
   */
  select(isSelected = !this.isSelected): void {
    if (isSelected === this.isSelected) return;
    this.isSelected = isSelected;
    this.glowImg.visible = isSelected;
    // Scale and alpha are part of the target because the draw animation changes them too.
    chain(this.rootGroup, [[5, { y: isSelected ? RAISED : 0, ...scale(1), alpha: 1 }, Ease.backOut]]);
  }

  /** Animates the played card towards the track. */
  play(): void {
    // The item stays in the hand's list until its flight ends, so this flag is what excludes it
    // from touches and choices meanwhile.
    this.isActive = false;
    this.glowImg.visible = false;
    chain(this.rootGroup, [
      [5, { x: -40, y: -151, ...scale(1.5) }, Ease.cubicOut],
      [3, { x: 36, y: -231, ...scale(0.5), alpha: 0 }, Ease.cubicIn],
    ]);
  }

  draw(): void {
    void playOnce(this.drawSp);
    chain(this.rootGroup, [
      [0, { x: 0, y: -106.5, ...scale(0.5), alpha: 0 }],
      [4, { y: -132, ...scale(1), alpha: 0.8 }],
      [1, { alpha: 1 }],
      [3],
      [5, { y: 0 }, Ease.cubicInOut],
    ]);
  }

  /** Darkens the card while it is touched. */
  changeColor(isTouched: boolean): void {
    // The tint multiplies the colours, so white restores the normal look.
    this.rootGroup.tint = isTouched ? 0xd8cfc4 : 0xffffff;
  }

  stop(): void {
    Tween.removeTweens(this.rootGroup);
  }
}

/** Duration of this animation in ms. */
export const FLIGHT = 15 * FRAME;

export interface HorseRaceMiniCardItem extends HorseRaceMiniCardItemSkin {}
/** A small card that shows only its value. */
export class HorseRaceMiniCardItem extends ItemRenderer<HandCard> {
  init({ num }: { num: number }): void {
    this.numberLab.text = this.smallLab.text = `${num}`;
  }
}
