/*
 * Draws rounded rectangles and trapezoids with a shape's pen, and builds circle masks and
 * rectangles that carry a rotation. drawRoundRect clears the shape first, whereas the trapezoid
 * functions start through `begin`, which does not, so their areas add to what is already drawn.
 * The types Look and Colors are derived from parameter lists, so a new parameter reaches the
 * wrappers too.
 */
import { type Container, frame, type Pen, Rectangle, Shape } from '../../engine';
import type { XY } from '../random/MathUtils';

export function drawRoundRect(
  shape: Shape,
  x: number,
  y: number,
  width: number,
  height: number,
  lineWidth = 0,
  lineColor = 0x333333,
  fillColor = 0x999999,
  alpha = 0.6,
  corner = 20,
): void {
  // The fill and the outline are drawn in two passes over the same rectangle. Without a line width
  // the second pass is left out.
  shape.graphics.clear().beginFill(fillColor, alpha).drawRoundRect(x, y, width, height, corner).endFill();
  if (lineWidth) shape.graphics.lineStyle(lineWidth, lineColor, alpha).drawRoundRect(x, y, width, height, corner);
}

type Look = Parameters<typeof drawRoundRect> extends [Shape, ...infer Rest] ? Rest : never;

/** Like `drawRoundRect`, but returns a new shape. */
export function createRoundRect(...look: Look): Shape {
  const shape = new Shape();
  drawRoundRect(shape, ...look);
  return shape;
}

/** Starts a filled area with an outline. */
const begin = (
  shape: Shape,
  fillColor = 0x999999,
  fillAlpha = 0.6,
  lineWidth = 0,
  lineColor = 0x333333,
  lineAlpha = 1,
): Pen => shape.graphics.lineStyle(lineWidth, lineColor, lineAlpha).beginFill(fillColor, fillAlpha);

type Colors = Parameters<typeof begin> extends [Shape, ...infer Rest] ? Rest : never;

/**
 * Takes any number of corners, but at least one, because the pen starts at the first. That corner
 * is repeated at the end to close the outline.
 */
export function drawTrapezoid(shape: Shape, [first, ...others]: readonly XY[], ...colors: Colors): void {
  const pen = begin(shape, ...colors);
  pen.moveTo(first.x, first.y);
  for (const p of [...others, first]) pen.lineTo(p.x, p.y);
  pen.endFill();
}

/** Like `drawTrapezoid` with round corners. The radii follow the colours. */
export function drawRoundTrapezoid(
  shape: Shape,
  [p0, p1, p2, p3]: readonly XY[],
  ...[fillColor, fillAlpha, lineWidth, lineColor, lineAlpha, rx = 20, ry = 20]: [...Colors, rx?: number, ry?: number]
): void {
  // The corners must come in the order top left, top right, bottom right, bottom left, since the
  // radii are added or subtracted accordingly. Each corner is the control point of its curve. A
  // colour passed as undefined gets the default of `begin`.
  begin(shape, fillColor, fillAlpha, lineWidth, lineColor, lineAlpha)
    .moveTo(p0.x, p0.y + ry)
    .curveTo(p0.x, p0.y, p0.x + rx, p0.y)
    .lineTo(p1.x - rx, p1.y)
    .curveTo(p1.x, p1.y, p1.x, p1.y + ry)
    .lineTo(p2.x, p2.y - ry)
    .curveTo(p2.x, p2.y, p2.x - rx, p2.y)
    .lineTo(p3.x + rx, p3.y)
    .curveTo(p3.x, p3.y, p3.x, p3.y - ry)
    .lineTo(p0.x, p0.y + ry)
    .endFill();
}

/** Masks an object with a circle. The object no longer receives touches. */
export function showCircleMask(object: Container, radius: number, x = 0, y = 0): void {
  frame.afterRender(() => {
    // A mask from an earlier call is reused and redrawn, so repeated calls do not pile up
    // children.
    const mask = object.mask instanceof Shape ? object.mask : new Shape();
    mask.graphics.clear().beginFill(0xffffff).drawCircle(x, y, radius).endFill();
    mask.includeInLayout = false;
    object.addChild(mask);
    object.mask = mask;
  }, object);
  // Takes effect at once, while the mask appears only after the render.
  object.hitTest = () => null;
}

/**
 * The rotation is just carried along as a property; the sides are not turned by it.
 */
export const CreateRectangle = (
  x: number,
  y: number,
  width: number,
  height: number,
  rotation = 0,
): Rectangle & { rotation: number } => Object.assign(new Rectangle(x, y, width, height), { rotation });
