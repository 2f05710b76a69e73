/*
 * Draws one shell of the board and plays its animations. New data sets the figure, the star and
 * the content; after that the window drives the shell through lighting, hiding, opening and
 * closing. The methods start an animation and return at once, so a caller that has to wait for the
 * opening or closing passes a callback.
 */
import { chain, scale } from '../../core/effects/chain';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import type { BoxData } from './rules';

/** Shell figures by pool. */
export const TreasureHuntBoxSpineName: Record<number, string> = {
  1: 'sp_ui_longgongtanbao_3',
  2: 'sp_ui_longgongtanbao_2',
  3: 'sp_ui_longgongtanbao_1',
};
const STAR = 'sp_ui_longgongtanbao_star';
/** Animation event when a shell is fully open or closed. */
const HIT = 'e_gj';
/**
 * Pool whose shells get the star effect.
 */
const BEST = 1;
const { sineInOut, quadInOut } = Ease;
/** Position of the floating item, and its movement in px. */
const [TOP, SINKS] = [39, 8];

export interface TreasureHuntItem extends TreasureHuntItemSkin {}
/** A shell with its content in a bubble above. */
export class TreasureHuntItem extends ItemRenderer<BoxData> {
  protected override dataChanged(): void {
    const { poolIndex, item } = this.data;
    this.itemIcon.visible = !!item;
    if (item) this.itemIcon.data = item;
    // Shells are reused for new boards, so the star must also be cleared when the new pool has
    // none.
    this.starSp.res = poolIndex === BEST ? STAR : '';
    this.starSp.visible = poolIndex === BEST;
    if (poolIndex === BEST) this.starSp.setAnimation(0, 'a_1', true);
    this.boxSp.res = TreasureHuntBoxSpineName[poolIndex] ?? '';
    this.rest();
    this.float();
    this.setSelect(false);
    this.showItemGroup();
  }

  private rest(): void {
    this.boxSp.setAnimation(0, 'a_2', true);
  }

  /** Neighbours do not float in step. */
  private float(): void {
    const { index } = this.data;
    const group = this.floatGroup;
    // The start is lower for higher indexes, and the way up takes longer. Index 5 starts at 39 +
    // 24 * 5 / 25 = 43.8 and rises for 15 units of time, at the average speed of the later
    // movement between 39 and 47.
    group.y = TOP + (SINKS * 3 * index) / 25;
    chain(group, [[3 * index, { y: TOP }, sineInOut]]).call(() =>
      chain(
        group,
        [
          [25, { y: TOP + SINKS }, sineInOut],
          [25, { y: TOP }, sineInOut],
        ],
        true,
      ),
    );
  }

  setSelect(isLit: boolean): void {
    // A flicker that is still running would go on changing the light, so it is stopped before
    // alpha and scale are reset.
    Tween.removeTweens(this.lightImg);
    this.lightImg.visible = isLit;
    this.lightImg.alpha = 1;
    this.lightImg.setScale(1);
  }

  /** Flashes the light of the selected shell. */
  flickerlightImg(): void {
    const [dark, lit] = [
      { alpha: 0, ...scale(0.98) },
      { alpha: 1, ...scale(1) },
    ];
    chain(this.lightImg, [
      [8, dark, quadInOut],
      [10, lit, quadInOut],
      [8, dark, quadInOut],
      [8, lit, quadInOut],
      [8, { alpha: 0 }, quadInOut],
    ]).call(() => this.setSelect(false));
  }

  hideItemGroup(): void {
    // A fade-in that is still running would bring the content back.
    Tween.removeTweens(this.itemGroup);
    this.itemGroup.alpha = 0;
  }

  showItemGroup(): void {
    this.itemGroup.alpha = 0;
    chain(this.itemGroup, [[5, { alpha: 1 }, sineInOut]]);
  }

  /**
   * Leaves `boxGroup` at scale 0, so `enlargeItemGroup` has to follow or the shell stays
   * invisible.
   */
  shrinkItemGroup(): void {
    chain(this.boxGroup, [
      [3, scale(1.1), sineInOut],
      [3, scale(0), sineInOut],
    ]);
  }

  enlargeItemGroup(): void {
    this.boxGroup.setScale(0);
    // The first step only waits, longer for higher indexes, so the shells appear one after
    // another.
    chain(this.boxGroup, [
      [this.data.index],
      [2, scale(1)],
      [2, scale(1.2)],
      [3, scale(0.8), sineInOut],
      [2, scale(1), sineInOut],
    ]);
  }

  /** Plays the opening. Without a shell figure, continues immediately. */
  playOpenBoxAni(onHit?: () => void, onEnd?: () => void): void {
    // The window stays locked until its callbacks have run, so they must be called even when there
    // is no animation to wait for.
    if (!this.boxSp.res) {
      onHit?.();
      onEnd?.();
      return;
    }
    const opening = this.boxSp.setAnimation(0, 'a_3');
    if (onHit) void opening.waitNamedEvent(HIT).then(onHit);
    if (onEnd) void opening.waitTrackDispose().then(onEnd);
  }

  playFallBoxAni(onHit?: () => void): void {
    if (!this.boxSp.res) {
      onHit?.();
      return;
    }
    const falling = this.boxSp.setAnimation(0, 'a_1');
    if (onHit) void falling.waitNamedEvent(HIT).then(onHit);
    // The resting animation waits for the end of the fall, while `onHit` is called at the event
    // within it.
    void falling.waitPlayEnd().then(() => this.rest());
  }
}
