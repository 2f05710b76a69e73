/*
 * Draws a rectangle, with optional round corners and outline, from a few stored style values. The
 * setters just store a value and invalidate the display list. The drawing is rebuilt from all of
 * them in updateDisplayList, at the size passed in there.
 */
import { Rectangle } from '../display/geometry';
import { Shape } from '../display/Shape';

/** A filled rectangle, opaque black by default. */
export class Rect extends Shape {
  #color = 0x000000;
  #opacity = 1;
  #corner = 0;
  #outline = 0;
  #outlineColor = 0x000000;

  get fillColor(): number {
    return this.#color;
  }
  set fillColor(value: number) {
    this.#color = value;
    this.invalidateDisplayList();
  }
  get fillAlpha(): number {
    return this.#opacity;
  }
  set fillAlpha(value: number) {
    this.#opacity = value;
    this.invalidateDisplayList();
  }
  /** Diameter of the round corners. */
  get ellipseWidth(): number {
    return this.#corner;
  }
  set ellipseWidth(value: number) {
    this.#corner = value;
    this.invalidateDisplayList();
  }
  get strokeWeight(): number {
    return this.#outline;
  }
  set strokeWeight(value: number) {
    this.#outline = value;
    this.invalidateDisplayList();
  }
  get strokeColor(): number {
    return this.#outlineColor;
  }
  set strokeColor(value: number) {
    this.#outlineColor = value;
    this.invalidateDisplayList();
  }

  /**
   * Zero in both directions, because the figure has no content to measure and fills whatever size
   * it is given.
   */
  protected override get naturalWidth(): number {
    return 0;
  }

  protected override get naturalHeight(): number {
    return 0;
  }

  /**
   * Overwrites and returns the passed rectangle. The outline weight is not added to the size.
   */
  override contentBounds(out = new Rectangle()): Rectangle {
    out.x = out.y = 0;
    out.width = this.width;
    out.height = this.height;
    return out;
  }

  override updateDisplayList(width: number, height: number): void {
    const pen = this.graphics.clear();
    // Must come before the figure is drawn; a weight of 0 leaves the outline out.
    if (this.#outline) pen.lineStyle(this.#outline, this.#outlineColor);
    pen.beginFill(this.#color, this.#opacity);
    if (this.#corner) pen.drawRoundRect(0, 0, width, height, this.#corner);
    else pen.drawRect(0, 0, width, height);
    pen.endFill();
  }
}
