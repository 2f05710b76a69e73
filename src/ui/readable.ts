import { BaseEuiView } from '../core/view/BaseEuiView';
import type { DisplayObject, Label } from '../engine';

/** Minimum height of letters on the stage. On a phone of 360 pixels width, these are 10 pixels. */
const SMALLEST = 20;
/** Labels on objects that are reduced even more are decoration. */
const LEAST_SCALE = 0.4;

/** The scale of an object in its window. The frame of the window is left out: it grows while the window opens. */
function scaleInWindow(part: DisplayObject): number {
  let scale = part.scaleX;
  for (let at = part.parent; at && !(at.parent instanceof BaseEuiView); at = at.parent) scale *= at.scaleX;
  return Math.max(LEAST_SCALE, Math.abs(scale));
}

/** Enlarges labels on a reduced object, so that they stay readable on a phone. Call it when the object is on the stage. */
export function keepReadable(part: DisplayObject, ...labels: readonly Label[]): void {
  const least = Math.ceil(SMALLEST / scaleInWindow(part));
  for (const label of labels) if (label.size < least) label.size = least;
}
