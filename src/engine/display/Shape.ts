import { Graphics as Strokes } from 'pixi.js';
import { DisplayObject } from './DisplayObject';
import { type Drawn, drawLater } from './drawQueue';
import { Rectangle } from './geometry';

/**
 * Draws lines and areas. A path between `beginFill` and `endFill` is filled; a line style draws its outline as well.
 * Every call answers the pen, so that calls can follow each other.
 */
export class Pen implements Drawn {
  #fill: { color: number; alpha: number } | undefined;
  #line: { width: number; color: number; alpha: number } | undefined;
  #open = false;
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
    this.#open = false;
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

  /** Without a width no outline is drawn from here on. */
  lineStyle(width = 0, color = 0, alpha = 1): this {
    this.redraw();
    this.#line = width > 0 ? { width, color, alpha } : undefined;
    return this;
  }

  moveTo(x: number, y: number): this {
    this.strokes.moveTo(x, y);
    return this.#to(x, y, false);
  }

  lineTo(x: number, y: number): this {
    this.#start();
    this.strokes.lineTo(x, y);
    return this.#to(x, y);
  }

  curveTo(controlX: number, controlY: number, x: number, y: number): this {
    this.#start();
    this.strokes.quadraticCurveTo(controlX, controlY, x, y);
    this.#reach(controlX, controlY);
    return this.#to(x, y);
  }

  cubicCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): this {
    this.#start();
    this.strokes.bezierCurveTo(x1, y1, x2, y2, x, y);
    this.#reach(x1, y1);
    this.#reach(x2, y2);
    return this.#to(x, y);
  }

  /** Angles in radians, clockwise from three o'clock unless `anticlockwise`. */
  drawArc(x: number, y: number, radius: number, from: number, to: number, anticlockwise = false): this {
    this.strokes.arc(x, y, radius, from, to, anticlockwise);
    this.#reach(x - radius, y - radius);
    this.#reach(x + radius, y + radius);
    return this.#to(x + Math.cos(to) * radius, y + Math.sin(to) * radius);
  }

  drawRect(x: number, y: number, width: number, height: number): this {
    this.strokes.rect(x, y, width, height);
    return this.#closed(x, y, width, height);
  }

  /** The corners are ellipses of the given width and height. */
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

  /** Finishes the path that is still open; a frame does it by itself. */
  redraw(): void {
    if (!this.#open) return;
    this.#open = false;
    if (this.#fill) this.strokes.fill(this.#fill);
    if (this.#line) this.strokes.stroke(this.#line);
    this.strokes.beginPath();
  }

  bounds(out: Rectangle): Rectangle {
    const half = (this.#line?.width ?? 0) / 2;
    const empty = this.#minX > this.#maxX;
    out.x = empty ? 0 : this.#minX - half;
    out.y = empty ? 0 : this.#minY - half;
    out.width = empty ? 0 : this.#maxX - this.#minX + 2 * half;
    out.height = empty ? 0 : this.#maxY - this.#minY + 2 * half;
    return out;
  }

  #start(): void {
    if (!this.#open) this.strokes.moveTo(this.#penX, this.#penY);
  }

  #to(x: number, y: number, drawn = true): this {
    this.#penX = x;
    this.#penY = y;
    this.#reach(x, y);
    if (drawn && !this.#open) {
      this.#open = true;
      drawLater(this);
    } else if (!drawn && this.#fill) this.#open = true;
    this.changed();
    return this;
  }

  #closed(x: number, y: number, width: number, height: number): this {
    this.#reach(x, y);
    this.#reach(x + width, y + height);
    if (!this.#open) drawLater(this);
    this.#open = true;
    this.changed();
    return this;
  }

  #reach(x: number, y: number): void {
    this.#minX = Math.min(this.#minX, x);
    this.#minY = Math.min(this.#minY, y);
    this.#maxX = Math.max(this.#maxX, x);
    this.#maxY = Math.max(this.#maxY, y);
  }
}

/** A drawing of lines and areas. */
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
