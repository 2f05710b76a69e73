/*
 * Covers the screen with four rectangles around a hole at the target and lays a frame image over
 * the hole. The hole is computed afresh from the target's current place on each `onResize`, so a
 * caller that follows a moving target has to call it repeatedly, as `GuideHand` does per frame.
 */
import { Component, Rectangle } from '../../engine';
import { type GuideTarget, placeOf } from './GuideViewTable';

/** Margin of the highlighted area in px. */
const MARGIN = 12;

export interface GuideMask extends GuideMaskSkin {}
/** Darkens everything except the target of a guide. */
export class GuideMask extends Component {
  private target: GuideTarget | null = null;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.onResize();
  }

  setMaskTarget(target: GuideTarget | null): void {
    this.target = target;
    this.onResize();
  }

  /** The hole, in whole pixels of this mask; empty without a target. */
  getMaskRect(): Rectangle {
    if (!this.target) return new Rectangle();
    const { target, offset } = placeOf(this.target);
    const [start, end] = [target.localToGlobal(0, 0), target.localToGlobal(target.width, target.height)];
    const [from, to] = [this.globalToLocal(start.x, start.y), this.globalToLocal(end.x, end.y)];
    const width = Math.abs(to.x - from.x) + 2 * MARGIN;
    const height = Math.abs(to.y - from.y) + 2 * MARGIN;
    // Centres the widened hole on the target: edges at 100 and 200 give a width of 124 and a start
    // of 88. This also works if the target is mirrored.
    const x = (from.x + to.x - width) / 2 + (offset?.x ?? 0);
    const y = (from.y + to.y - height) / 2 + (offset?.y ?? 0);
    return new Rectangle(Math.floor(x), Math.floor(y), Math.ceil(width), Math.ceil(height));
  }

  /** Adapts to the target and the screen size. */
  onResize(): void {
    const { x, y, width, height } = this.getMaskRect();
    this.centerImg.visible = !!this.target;
    this.setMaskRect(x, y, width, height);
  }

  setMaskRect(x: number, y: number, width: number, height: number): void {
    const { width: w, height: h } = this;
    // Sizes are kept from going negative when the hole reaches beyond the screen.
    const place = (part: object, left: number, top: number, right: number, bottom: number) =>
      Object.assign(part, { x: left, y: top, width: Math.max(0, right - left), height: Math.max(0, bottom - top) });
    place(this.topRect, Math.min(x, w), 0, w, y);
    // Without a target the hole is empty at 0, 0, and this rectangle alone covers everything.
    place(this.rightRect, Math.min(x + width, w), Math.min(y, h), w, h);
    place(this.bottomRect, 0, Math.min(y + height, h), x + width, h);
    place(this.leftRect, 0, 0, x, y + height);
    place(this.centerImg, x, y, x + width, y + height);
  }
}
