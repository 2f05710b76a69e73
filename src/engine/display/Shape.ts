import { Graphics as Strokes } from 'pixi.js';
import { DisplayObject } from './DisplayObject';
import { type Drawn, drawLater } from './drawQueue';
import { Rectangle } from './geometry';

/** Smaller areas count as lines, because of rounding errors. */
const FLAT = 1e-6;

/**
 * Draws lines and areas. A path between `beginFill` and `endFill` is filled, and also outlined if a line style is set. The methods return
 * the pen, so that calls can be chained.
 */
export class Pen implements Drawn {
  #fill: { color: number; alpha: number } | undefined;
  #line: { width: number; color: number; alpha: number } | undefined;
  /** True while there is a path that is not drawn yet. */
  #open = false;
  /** True if the start point of the path was set. */
  #placed = false;
  #penX = 0;
  #penY = 0;
  #minX = Number.POSITIVE_INFINITY;
  #minY = Number.POSITIVE_INFINITY;
  #maxX = Number.NEGATIVE_INFINITY;
  #maxY = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly strokes: Strokes,
    private readonly changed: () => void,
  ) {}

  clear(): this {
    this.strokes.clear();
    this.#fill = this.#line = undefined;
    this.#open = this.#placed = false;
    this.#minX = this.#minY = Number.POSITIVE_INFINITY;
    this.#maxX = this.#maxY = Number.NEGATIVE_INFINITY;
    this.changed();
    return this;
  }

  beginFill(color: number, alpha = 1): this {
    this.redraw();
    this.#fill = { color, alpha };
    return this;
  }

  endFill(): this {
    this.redraw();
    this.#fill = undefined;
    return this;
  }

  /** Sets the outline for the following paths. A width of 0 means no outline. */
  lineStyle(width = 0, color = 0, alpha = 1): this {
    this.redraw();
    this.#line = width > 0 ? { width, color, alpha } : undefined;
    return this;
  }

  moveTo(x: number, y: number): this {
    if (this.#open) this.strokes.moveTo(x, y);
    this.#placed = true;
    this.#penX = x;
    this.#penY = y;
    return this;
  }

  lineTo(x: number, y: number): this {
    this.#goOn();
    this.strokes.lineTo(x, y);
    return this.#reach(x, y);
  }

  curveTo(controlX: number, controlY: number, x: number, y: number): this {
    this.#goOn();
    this.strokes.quadraticCurveTo(controlX, controlY, x, y);
    return this.#reach(controlX, controlY).#reach(x, y);
  }

  cubicCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): this {
    this.#goOn();
    this.strokes.bezierCurveTo(x1, y1, x2, y2, x, y);
    return this.#reach(x1, y1).#reach(x2, y2).#reach(x, y);
  }

  /**
   * Draws an arc. Angles are in radians, clockwise from the right unless `anticlockwise` is set. An open path is connected to its start.
   */
  drawArc(x: number, y: number, radius: number, from: number, to: number, anticlockwise = false): this {
    if (this.#placed) this.#goOn();
    else this.#begin();
    this.strokes.arc(x, y, radius, from, to, anticlockwise);
    this.#reach(x - radius, y - radius).#reach(x + radius, y + radius);
    return this.#reach(x + Math.cos(to) * radius, y + Math.sin(to) * radius);
  }

  drawRect(x: number, y: number, width: number, height: number): this {
    this.strokes.rect(x, y, width, height);
    return this.#closed(x, y, width, height);
  }

  /** Draws a rectangle with round corners. The smaller one of the two diameters is used for the corners. */
  drawRoundRect(
    x: number,
    y: number,
    width: number,
    height: number,
    cornerWidth: number,
    cornerHeight = cornerWidth,
  ): this {
    const radius = Math.min(cornerWidth, cornerHeight, width, height) / 2;
    this.strokes.roundRect(x, y, width, height, radius);
    return this.#closed(x, y, width, height);
  }

  drawCircle(x: number, y: number, radius: number): this {
    this.strokes.circle(x, y, radius);
    return this.#closed(x - radius, y - radius, radius * 2, radius * 2);
  }

  drawEllipse(x: number, y: number, width: number, height: number): this {
    this.strokes.ellipse(x + width / 2, y + height / 2, width / 2, height / 2);
    return this.#closed(x, y, width, height);
  }

  /** Finishes the open path. Called automatically before each frame. */
  redraw(): void {
    if (!this.#open) return;
    this.#open = this.#placed = false;
    // PixiJS would draw outside its buffers for an area without triangles.
    const isFlat = (this.#maxX - this.#minX) * (this.#maxY - this.#minY) < FLAT;
    if (this.#fill && !isFlat) this.strokes.fill(this.#fill);
    if (this.#line) this.strokes.stroke(this.#line);
    this.strokes.beginPath();
  }

  bounds(out: Rectangle): Rectangle {
    if (this.#minX > this.#maxX) return out.setTo(0, 0, 0, 0);
    return out.setTo(this.#minX, this.#minY, this.#maxX - this.#minX, this.#maxY - this.#minY);
  }

  #begin(): void {
    if (!this.#open) drawLater(this);
    this.#open = true;
    this.changed();
  }

  /** Starts the next stroke at the current position of the pen. */
  #goOn(): void {
    if (!this.#open) this.strokes.moveTo(this.#penX, this.#penY);
    this.#begin();
    this.#reach(this.#penX, this.#penY);
  }

  #closed(x: number, y: number, width: number, height: number): this {
    this.#begin();
    return this.#reach(x, y).#reach(x + width, y + height);
  }

  #reach(x: number, y: number): this {
    const edge = (this.#line?.width ?? 0) / 2;
    this.#penX = x;
    this.#penY = y;
    this.#minX = Math.min(this.#minX, x - edge);
    this.#minY = Math.min(this.#minY, y - edge);
    this.#maxX = Math.max(this.#maxX, x + edge);
    this.#maxY = Math.max(this.#maxY, y + edge);
    return this;
  }
}

/** A display object for drawing lines and areas. */
export class Shape extends DisplayObject {
  readonly graphics: Pen;
  readonly #box = new Rectangle();

  constructor() {
    const strokes = new Strokes();
    super(strokes);
    this.graphics = new Pen(strokes, () => this.invalidateSize());
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    return this.graphics.bounds(out);
  }

  protected override get naturalWidth(): number {
    return this.graphics.bounds(this.#box).width;
  }

  protected override get naturalHeight(): number {
    return this.graphics.bounds(this.#box).height;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }
}
