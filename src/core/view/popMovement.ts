import { type Container, Ease, Tween } from '../../engine';

const TIME = 280;
const SMALL = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
const CURVE = Ease.powOut(8);
const WHOLE = { scaleX: 1, scaleY: 1, alpha: 1 };

/** Objects being scaled, with the function that restores their layout. */
const popping = new Map<Container, () => void>();

/** Whether the opening or closing animation is scaling this object. */
export const isPopping = (target: Container): boolean => popping.has(target);

/** Opening animation: the window grows from its centre. Its size follows its content, which may still change. */
export const popIn = (target: Container): Tween => pop(target, SMALL, WHOLE, isCentred(target));
/**
 * Closing animation: the window shrinks to its centre. It keeps its size, even if its content is removed. A window that is still growing begins
 * with the size that it has reached.
 */
export function popOut(target: Container): Tween {
  const { scaleX, scaleY, alpha } = target;
  const reached = isPopping(target) ? { scaleX, scaleY, alpha } : WHOLE;
  const tween = pop(target, reached, SMALL, false);
  Object.assign(target, reached);
  return tween;
}

/** Fades everything that a closing window shows, also around the part that shrinks. Returns a function that undoes this. */
export function fadeOut(window: Container): () => void {
  const { alpha } = window;
  const tween = Tween.get(window).to({ alpha: 0 }, TIME, CURVE);
  return () => {
    tween.stop();
    window.alpha = alpha;
  };
}

function pop(target: Container, from: typeof WHOLE, to: typeof WHOLE, keepsLayout: boolean): Tween {
  release(target);
  // The window's code may read sizes directly after this, so the scale changes only when the tween starts. The target can be drawn before.
  target.scaleX = target.scaleY = 1;
  target.alpha = from.alpha;
  target.parent?.validateNow();
  popping.set(target, keepsLayout ? () => {} : holdCentre(target));
  return Tween.get(target, { override: true }).wait(0).set(from).to(to, TIME, CURVE).call(release, undefined, [target]);
}

function release(target: Container): void {
  const restore = popping.get(target);
  popping.delete(target);
  restore?.();
}

/** Whether the layout of the parent keeps the centre of an object in its place, whatever its size and scale. */
function isCentred({ constraints }: Container): boolean {
  if (!constraints) return false;
  const { horizontalCenter, verticalCenter, ...others } = constraints;
  return !Number.isNaN(horizontalCenter + verticalCenter) && Object.values(others).every(Number.isNaN);
}

/** Fixes the size of an object, so that it can be scaled around its centre. Returns a function that restores its layout. */
function holdCentre(target: Container): () => void {
  const { parent, explicitWidth, explicitHeight } = target;
  const { width, height } = target;
  if (parent && target.constraints) target.includeInLayout = false;
  target.width = width;
  target.height = height;
  target.x += width / 2 - target.anchorOffsetX;
  target.y += height / 2 - target.anchorOffsetY;
  target.anchorOffsetX = width / 2;
  target.anchorOffsetY = height / 2;
  return () => {
    target.x -= target.anchorOffsetX;
    target.y -= target.anchorOffsetY;
    target.anchorOffsetX = target.anchorOffsetY = 0;
    target.width = explicitWidth;
    target.height = explicitHeight;
    target.includeInLayout = true;
  };
}
