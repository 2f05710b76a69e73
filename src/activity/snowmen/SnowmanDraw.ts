/*
 * Plays the reveal of a drawn item: a cover rolls or falls in, shakes and fades, and the item
 * bursts out with a glow and flakes. `play` starts several independent chains whose frame counts
 * must fit together, plus a timer that ends the show. `finish` is the single exit; it stops timer
 * and tweens and hands control back through the stored callback.
 */
import { chain, follow, type Movement, scale } from '../../core/effects/chain';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, Ease, Image, Tween } from '../../engine';

/** Duration of the animation in ms. */
const DURATION_MS = 4400;
const FLAKES = 14;
/** Times in frames. */
const [SHAKE, BURST] = [3, 66];

/**
 * Merges the skin's members into the class type; it produces no code at runtime.
 */
export interface SnowmanDraw extends SnowmanDrawSkin {}
/** Animation of a draw from snow or ice. Ends exactly once: normally, by a tap, or when the window closes. */
export class SnowmanDraw extends Component {
  private done: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.finish, this);
    for (let i = 0; i < FLAKES; i++) this.flakes.addChild(new Image('snow_flake'));
  }

  play(pool: number, itemId: number, done: () => void): void {
    // Ends a draw that is still running, so its callback is called before the new one replaces it.
    this.finish();
    this.done = done;
    this.visible = true;
    this.itemIcon.data = { id: itemId };
    this.coverImg.source = pool ? 'snowman_ice' : 'snowman_ball';
    if (pool) this.fallIn();
    else this.rollIn();
    this.burst();
    TimerManager.ins().doTimer(DURATION_MS, 1, this.finish, this);
  }

  /** Shows the reward immediately. */
  finish(): void {
    const { done } = this;
    if (!done) return;
    // Cleared before the callback runs, so that a second call, even from within `done`, returns at
    // once.
    this.done = undefined;
    this.visible = false;
    TimerManager.ins().removeAll(this);
    // The chains can outlast an early end; left running, they would move the parts during the next
    // draw.
    for (const part of [this.coverImg, this.thing, this.glowImg, ...this.flakes.children]) Tween.removeTweens(part);
    done();
  }

  private rollIn(): void {
    Object.assign(this.coverImg, { x: -420, y: 60, rotation: -540, alpha: 1, ...scale(0.25) });
    // Takes 34 frames, as long as the four steps of `fallIn` (18 + 4 + 4 + 8). `burst` relies on
    // both being equal.
    this.shake([[34, { x: 0, y: 0, rotation: 0, ...scale(1) }, Ease.cubicOut]]);
  }

  private fallIn(): void {
    Object.assign(this.coverImg, { x: 0, y: -760, rotation: 0, alpha: 1, ...scale(1) });
    this.shake([[18, { y: 0 }, Ease.cubicIn], [4, { y: -36 }, Ease.sineOut], [4, { y: 0 }, Ease.sineIn], [8]]);
  }

  private shake(arrival: readonly Movement[]): void {
    // Nine turns of 3 frames last 27. With the arrival of 34, the cover begins to fade at frame 61
    // and is gone at 66, while the item appears from 62.
    const turns = [7, -7, 0, 9, -9, 0, 11, -11, 0];
    chain(this.coverImg, [
      ...arrival,
      ...turns.map((rotation): Movement => [SHAKE, { rotation }]),
      [5, { alpha: 0, ...scale(1.5) }, Ease.cubicOut],
    ]);
  }

  private burst(): void {
    Object.assign(this.thing, scale(0));
    Object.assign(this.glowImg, { alpha: 0, rotation: 0 });
    chain(this.thing, [[BURST - 4], [6, scale(2.2), Ease.cubicOut], [4, scale(1.7)], [3, scale(1.8)]]);
    chain(this.glowImg, [[BURST - 4], [6, { alpha: 1 }], [60, { rotation: 60 }]]);
    for (const [i, flake] of this.flakes.children.entries()) {
      const angle = (i * 2 * Math.PI) / FLAKES;
      // Spreads the flakes over three rings: 190, 260 and 330 for i = 0, 1 and 2, then again from
      // 190.
      const far = 190 + 70 * (i % 3);
      Object.assign(flake, { x: 0, y: 0, alpha: 0, ...scale(1 + (i % 3) / 2) });
      follow(Tween.get(flake, { override: true }), [
        [BURST - 4],
        [0, { alpha: 1 }],
        [16, { x: far * Math.cos(angle), y: far * Math.sin(angle), rotation: 200 }, Ease.cubicOut],
        [14, { alpha: 0, y: far * Math.sin(angle) + 60 }],
      ]);
    }
  }
}
