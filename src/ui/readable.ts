import { isPopping } from '../core/view/popMovement';
import { type Container, type DisplayObject, frame, type Label, Tween } from '../engine';

/** Minimum height of letters on the stage. On a phone of 360 pixels width, these are 10 pixels. */
const SMALLEST = 20;
/** Labels on objects that are reduced even more are decoration. */
const LEAST_SCALE = 0.4;

/**
 * The scale of an object after the animations that let it appear from a smaller size or turn around. An object that shrinks to almost nothing
 * is leaving, so its present scale counts.
 */
function lastingScale(part: DisplayObject): number {
  if (isPopping(part as Container)) return 1;
  const scaleOf = (side: 'scaleX' | 'scaleY'): number => {
    const [now, end] = [part[side], Tween.endOf(part, side) ?? part[side]].map((scale) => Math.abs(Number(scale)));
    return end < LEAST_SCALE ? Math.max(now, end) : end;
  };
  return Math.max(scaleOf('scaleX'), scaleOf('scaleY')) || 1;
}

/** The scale of an object on the stage as soon as everything has appeared. */
function scaleInWindow(part: DisplayObject): number {
  let scale = lastingScale(part);
  for (let at = part.parent; at; at = at.parent) scale *= lastingScale(at);
  return Math.max(LEAST_SCALE, scale);
}

/**
 * Enlarges labels on a reduced object, so that they stay readable on a phone. Call it when the object enters the stage. Labels that its
 * skin lacks may be undefined.
 */
export function keepReadable(part: DisplayObject, ...labels: readonly (Label | undefined)[]): void {
  // The layout may still change the scale.
  frame.afterRender(() => {
    const least = Math.ceil(SMALLEST / scaleInWindow(part));
    for (const label of labels) if (label && label.size < least) label.size = least;
  }, part);
}
