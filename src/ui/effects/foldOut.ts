/*
 * Opens or closes a display part by animating its scale and opacity, or sets the end state at
 * once.
 */
import { Util } from '../../core/util/Util';
import { type DisplayObject, Ease, Tween } from '../../engine';

const TIME = 200;
const FOLDED = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
const OPEN = { scaleX: 1, scaleY: 1, alpha: 1 };

/** Unfolds a part, or folds it away. */
export function foldOut(part: DisplayObject, isOpen: boolean, isAnimated = true): void {
  const end = isOpen ? OPEN : FOLDED;
  // Otherwise the final call of an unfinished folding could hide a part that has just been
  // reopened.
  Tween.removeTweens(part);
  if (!isAnimated) {
    Object.assign(part, end);
    Util.setIncludeInLayoutVisible(part, isOpen);
    return;
  }
  // Folding away hides the part only after the tween, so that the movement can be seen.
  if (isOpen) Util.setIncludeInLayoutVisible(part, true);
  Tween.get(part)
    .set(isOpen ? FOLDED : OPEN)
    .to(end, TIME, Ease.backInOut)
    .call(() => Util.setIncludeInLayoutVisible(part, isOpen));
}
