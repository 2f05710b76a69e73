import { Component, Ease, Tween } from '../../../engine';

/** Animation state of a bottle. */
export enum Afloat {
  Drifts,
  /** Fades out at the left side and in again further right. */
  Returns,
  Reeled,
  /** Plays the animation for a catch without a message. */
  Bobs,
  Caught,
  Thrown,
}

const FRAME = 1000 / 60;
const STEP = 1000 / 30;
/** x at which bottles leave, distance to their new x, and x of released bottles. */
const [LEAVES, WIDTH, OUTSIDE] = [220, 630, 800];
/** Range of y. */
const [FAR, NEAR] = [370, 650];
const [FALLS_FROM, LANDS, LANDS_MORE] = [{ x: 510, y: 110 }, 450, 100];
/** Distance of the player's hand from the point above the sea from which a thrown bottle falls. */
const HAND = { horizontalCenter: 155, verticalCenter: 140 };
const FADE = 500;

type Step = (elapsed: number, total: number) => void;
const between = (least: number, most: number): number => least + Math.random() * (most - least);
const anyHeight = (): number => Math.floor(between(FAR, NEAR + 1));

export interface DriftBottleItem extends DriftBottleItemSkin {}
/** A floating bottle. */
export class DriftBottleItem extends Component {
  aniState = Afloat.Drifts;
  private _aniTime = 0;
  private _aniTotalTime = 0;
  private _aniCb: Step | null = null;
  private _aniEndCb: (() => void) | null = null;
  private _speed = 0;
  /** Drawing order. */
  depth = 0;
  /** Called after `depth` has changed. */
  sorts: (() => void) | undefined;

  begin(): void {
    this._speed = between(0.7, 1.1);
    this.depth = this.y;
  }

  /** Cancels animations and callbacks. */
  clear(): void {
    this._aniCb = this._aniEndCb = null;
    Tween.removeTweens(this);
    Tween.removeTweens(this.showGr);
  }

  tick(ms: number): void {
    if (this.aniState === Afloat.Drifts && this.x < LEAVES) this.reenter();
    if (this.aniState === Afloat.Reeled) {
      this._aniTime += ms;
      this._aniCb?.(this._aniTime, this._aniTotalTime);
      if (this._aniTime < this._aniTotalTime) return;
      const end = this._aniEndCb;
      this._aniCb = this._aniEndCb = null;
      end?.();
    } else if (this.aniState <= Afloat.Returns) this.x -= (this._speed * ms) / FRAME;
  }

  private moveTo(x: number, y: number): void {
    Object.assign(this, { x, y, depth: y });
    this.sorts?.();
  }

  private reenter(): void {
    this.aniState = Afloat.Returns;
    Tween.get(this.showGr, { override: true })
      .to({ alpha: 0 }, FADE)
      .call(() => {
        this.moveTo(this.x + WIDTH, anyHeight());
        this._speed = between(0.7, 1.1);
      })
      .wait(200)
      .to({ alpha: 1 }, FADE)
      .call(() => {
        this.aniState = Afloat.Drifts;
      });
  }

  /** Returns to the sea from outside the right border. */
  returnPool(): void {
    this.clear();
    Object.assign(this.showGr, { alpha: 1, rotation: 0, horizontalCenter: 0, verticalCenter: 0 });
    this.aniState = Afloat.Drifts;
    this.moveTo(OUTSIDE, anyHeight());
  }

  reel(total: number, step: Step, end: () => void): void {
    Tween.removeTweens(this.showGr);
    this.showGr.alpha = 1;
    Object.assign(this, { aniState: Afloat.Reeled, _aniTime: 0, _aniTotalTime: total, _aniCb: step, _aniEndCb: end });
  }

  private bob(steps: readonly (readonly [frames: number, verticalCenter: number, rotation?: number])[]): Tween {
    const tween = Tween.get(this.showGr, { override: true });
    for (const [frames, verticalCenter, rotation = 0] of steps) tween.to({ verticalCenter, rotation }, frames * STEP);
    return tween;
  }

  playEmpty(end: () => void): void {
    this.aniState = Afloat.Bobs;
    this.bob([
      [2, -20, -10],
      [3, 10],
      [2, 13, 3],
      [5, -5],
      [4, 2],
      [4, 0],
    ]).call(() => {
      this.aniState = Afloat.Drifts;
      end();
    });
  }

  /** Keeps the state `Caught` until `playThrow` or `returnPool`. */
  playCaught(shown: () => void): void {
    this.aniState = Afloat.Caught;
    this.bob([
      [2, -50, -5],
      [2, -55],
      [3, -20],
    ])
      .wait(300)
      .call(shown)
      .wait(300)
      .to({ verticalCenter: 0 });
  }

  /** Throws the bottle from the player's hand into the sea. */
  playThrow(end: () => void): void {
    this.clear();
    this.aniState = Afloat.Thrown;
    const y = LANDS + Math.floor(Math.random() * (LANDS_MORE + 1));
    Object.assign(this, FALLS_FROM, { depth: y });
    // The picture of the bottle includes a patch of water, so it is hidden until the bottle flies.
    Object.assign(this.showGr, HAND, { alpha: 0, rotation: 0 });
    this.sorts?.();
    Tween.get(this.showGr)
      .wait(500)
      .set({ alpha: 1 })
      .to({ horizontalCenter: 0, verticalCenter: 0 }, 10 * STEP);
    Tween.get(this.showGr)
      .wait(500)
      .to({ rotation: 90 }, 3 * STEP)
      .to({ rotation: 180 }, 3 * STEP)
      .to({ rotation: 270 }, 2 * STEP)
      .to({ rotation: 360 }, 2 * STEP);
    Tween.get(this)
      .wait(500)
      .to({ y }, 10 * STEP, Ease.sineIn)
      .call(() => {
        this.showGr.rotation = 0;
        this.aniState = Afloat.Drifts;
        end();
      });
  }
}
