/*
 * Gives touch feedback by setting absolute scales.
 */
import { type DisplayObject, TouchEvent } from '../../engine';

const SHRINKS = 0.9;

/** Shrinks an object slightly while it is pressed. */
export function shrinkWhilePressed(target: DisplayObject, pressed = SHRINKS, atRest = 1): void {
  target.addEventListener(TouchEvent.BEGIN, () => target.setScale(pressed));
  // A press may be cancelled or end elsewhere; without these events the target would stay
  // shrunken.
  for (const end of [TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE])
    target.addEventListener(end, () => target.setScale(atRest));
}
