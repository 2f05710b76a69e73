/*
 * Lets the player draw one stroke on a scroll and reports whether it touched all points of a
 * figure. startDraw resets the drawing, shows the points and fades the scroll in; touches count
 * only after that fade. The touch handlers pass their positions to pointOf, which removes reached
 * points from luckyDraw, so an empty list at the end means success. The result goes to the
 * callback after the stroke has faded, unless closeView or detached cancels it first.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { Component, Ease, storage, type TouchEvent, Tween } from '../../../engine';

const [PEN, INK] = [15, 0xe85850];
const FADE = 500;
const LEG = 1000;
/** Points for the tutorial hand, if the month has no lucky figure. */
const SAMPLE: readonly (readonly [number, number])[] = [
  [120, 300],
  [300, 110],
  [480, 300],
];

/** Storage key; set after the player's first drawing. */
const firstDrawKey = (): string => `${getUserSerialInfo()}_HomelandDraw`;
export const rememberDrawing = (): void => void storage.setItem(firstDrawKey(), '1');

export interface HomelandDrawView extends HomelandDrawViewSkin {}
/** The scroll on which the player may draw the lucky figure of the month with one stroke. */
export class HomelandDrawView extends Component {
  /**
   * Receiver of the result; null when no result is awaited.
   */
  private callback: ((lucky: boolean) => void) | null = null;
  /** Points of the figure that the stroke has not reached yet. */
  private luckyDraw: XY[] | null = null;
  private way: readonly (readonly [number, number])[] = SAMPLE;
  private _startTouch = false;
  /**
   * Opens the input after the fade-in. The end of a stroke closes it again, so another stroke
   * needs a new startDraw.
   */
  private _startDraw = false;
  isCloseAnim = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.paper.SetTouchEvent(
      (event) => this.begin(event),
      (event) => this.move(event),
      (event) => this.end(event),
      0,
      1,
    );
  }

  startDraw(callback: (lucky: boolean) => void, anchors: readonly (readonly [number, number])[] | null): void {
    this.callback = callback;
    // Copies the anchors, since this list shrinks while way keeps the full path for the hand. Null
    // means that there is no figure, and then the result is not lucky.
    this.luckyDraw = anchors?.map(([x, y]) => ({ x, y })) ?? null;
    this.way = anchors?.length ? anchors : SAMPLE;
    Tween.removeTweens(this.stroke);
    this.stroke.graphics.clear();
    this.stroke.alpha = 1;
    this.dots.graphics.clear();
    for (const { x, y } of this.luckyDraw ?? [])
      this.dots.graphics
        .beginFill(0xf2c75c, 0.35)
        .drawCircle(x, y, 17)
        .endFill()
        .beginFill(0xe0a13c, 0.95)
        .drawCircle(x, y, 8)
        .endFill();
    this.hideHand();
    this.visible = true;
    this._startTouch = this._startDraw = this.isCloseAnim = false;
    // Replaces a fade-out that may still be running, whose last call would hide the scroll again.
    Tween.get(Object.assign(this, { alpha: 0 }), { override: true })
      .to({ alpha: 1 }, FADE, Ease.backOut)
      .call(() => {
        this.initViewUI();
        this._startDraw = true;
      });
  }

  /** Shows the tutorial hand until the player's first drawing. */
  initViewUI(): void {
    const isFirst = storage.getItem(firstDrawKey()) !== '1';
    this.tipGr.visible = this.hand.visible = isFirst;
    if (!isFirst) return;
    const [[x, y], ...others] = this.way;
    const tween = Tween.get(Object.assign(this.hand, { x, y }), { loop: true, override: true });
    // The last leg leads back to the start, so the loop has no jump. The three sample points give
    // three legs of 1000 ms.
    for (const [toX, toY] of [...others, [x, y] as const]) tween.to({ x: toX, y: toY }, LEG, Ease.sineInOut);
  }

  private hideHand(): void {
    Tween.removeTweens(this.hand);
    this.tipGr.visible = this.hand.visible = false;
  }

  private pointOf({ stageX, stageY }: TouchEvent): XY {
    const { x, y } = this.paper.globalToLocal(stageX, stageY);
    const near = GameModules.Config.HomelandBaseConfig?.drawLuckOffset ?? 0;
    // Keeps the points outside a square around the touch. With an offset of 20, a touch at (135,
    // 310) removes the point (120, 300), as the distances 15 and 10 are both within it. The points
    // may be reached in any order.
    this.luckyDraw = this.luckyDraw?.filter((dot) => Math.abs(dot.x - x) > near || Math.abs(dot.y - y) > near) ?? null;
    return { x, y };
  }

  private begin(event: TouchEvent): void {
    if (!this._startDraw) return;
    this._startTouch = true;
    this.hideHand();
    const { x, y } = this.pointOf(event);
    this.stroke.graphics.lineStyle(PEN, INK).moveTo(x, y);
  }

  private move(event: TouchEvent): void {
    if (!this._startDraw || !this._startTouch) return;
    const { x, y } = this.pointOf(event);
    this.stroke.graphics.lineTo(x, y);
  }

  private end(event: TouchEvent): void {
    if (!this._startDraw || !this._startTouch) return;
    // The release point counts too, so it is handled before lucky is read.
    this.pointOf(event);
    this._startDraw = this._startTouch = false;
    const lucky = this.luckyDraw?.length === 0;
    const { callback } = this;
    // From here on only the fade of the stroke holds the callback, so it cannot be called a second
    // time through the field.
    this.callback = null;
    Tween.get(this.stroke, { override: true })
      .to({ alpha: 0 }, 600)
      .call(() => {
        this.dots.graphics.clear();
        callback?.(lucky);
      });
  }

  closeView(): void {
    this._startDraw = this._startTouch = false;
    this.callback = null;
    this.isCloseAnim = true;
    this.hideHand();
    // Stops a fade started by end, which would still report its result although the field is
    // already null.
    Tween.removeTweens(this.stroke);
    Tween.get(this, { override: true })
      .to({ alpha: 0 }, FADE, Ease.backOut)
      .call(() => Object.assign(this, { visible: false, isCloseAnim: false }));
  }

  /** Cancels the stroke when the window closes. */
  protected override detached(): void {
    super.detached();
    this.callback = null;
    for (const part of [this, this.stroke, this.hand]) Tween.removeTweens(part);
  }
}
