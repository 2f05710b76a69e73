import { type Container, Ease, Tween } from '../../engine';

const TIME = 280;
const SMALL = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
const WHOLE = { scaleX: 1, scaleY: 1, alpha: 1 };

/** Opening animation: the window grows from its centre. */
export const popIn = (target: Container): Tween => pop(target, SMALL, WHOLE);
/** Closing animation: the window shrinks to its centre. */
export const popOut = (target: Container): Tween => pop(target, WHOLE, SMALL);

function pop(target: Container, from: typeof WHOLE, to: typeof WHOLE): Tween {
  const release = holdCentre(target);
  return Tween.get(target, { override: true }).set(from).to(to, TIME, Ease.powOut(8)).call(release);
}

/** Objects being scaled, with their original explicit size. */
const held = new Map<Container, readonly [width: number, height: number]>();

/** Whether the opening or closing animation is scaling this object. */
export const isPopping = (target: Container): boolean => held.has(target);

/**
 * Fixes the size of an object that fills its parent, so that it can be scaled around its centre. Call the returned function to restore its
 * layout.
 */
function holdCentre(target: Container): () => void {
  if (!held.has(target)) {
    held.set(target, [target.explicitWidth, target.explicitHeight]);
    const { parent } = target;
    target.parent?.validateNow();
    const { width, height } = target;
    if (parent && target.constraints) target.includeInLayout = false;
    target.width = width;
    target.height = height;
    target.x += width / 2 - target.anchorOffsetX;
    target.y += height / 2 - target.anchorOffsetY;
    target.anchorOffsetX = width / 2;
    target.anchorOffsetY = height / 2;
  }
  return () => {
    const given = held.get(target);
    if (!given) return;
    held.delete(target);
    target.x -= target.anchorOffsetX;
    target.y -= target.anchorOffsetY;
    target.anchorOffsetX = target.anchorOffsetY = 0;
    [target.width, target.height] = given;
    target.includeInLayout = true;
  };
}
