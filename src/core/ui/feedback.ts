/*
 * Gives components visual feedback: scaling while pressed, placing a popup beside its target, and
 * shaking a view or the whole game. Both shakes chain one tween step per point of a configured
 * path, with the duration taken from the same index of a second table.
 */
import { type DisplayObject, type Point, TouchEvent, Tween } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { ShakeViewPosProConfig, ShakeViewTimeProConfig } from '../constants/shakes';
import { bounce } from '../util/animations';

/** Shrinks an object while the target is pressed. */
export function SetClickEffect(target: DisplayObject, scaled: DisplayObject, pressed = 0.9, released = 1): void {
  const scale = (value: number) => () => {
    scaled.scaleX = scaled.scaleY = value;
  };
  target.addEventListener(TouchEvent.BEGIN, scale(pressed));
  // Cancelling and releasing outside also restore the size; otherwise the object would stay shrunk
  // when the finger leaves the target.
  for (const type of [TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE])
    target.addEventListener(type, scale(released));
}

export function commonButtonClickTween(object: DisplayObject, base: number): void {
  bounce(object, false, base);
}

/** Places a panel above its target, or below it if there is not enough room, and keeps it on the screen. */
export function setPopupTipsPos(target: DisplayObject | null, tips: DisplayObject, forceBelow = false): void {
  // Without both parents the coordinates cannot be converted, so the panel is centred instead.
  if (!target?.parent || !tips.parent) {
    tips.horizontalCenter = tips.verticalCenter = 0;
    return;
  }
  const screen = ShowAllRootView.getInstance().width;
  // Converts the point at the middle of the target's width, `down` below its `y`, to the
  // coordinates of the panel's parent.
  const at = (down: number): Point => {
    const p = target.parent!.localToGlobal(target.x + (target.width * target.scaleX) / 2, target.y + down);
    return tips.parent!.globalToLocal(p.x, p.y);
  };
  const anchor = at(0);
  const half = tips.width / 2;
  let center = anchor.x - screen / 2;
  // Moves the panel inwards by the part that would stick out. With a screen 600 wide, an anchor at
  // 50 and a panel 200 wide, the centre goes from -250 to -200, and the left edge lands at 0.
  if (center < 0 && half > anchor.x) center += half - anchor.x;
  else if (center >= 0 && half > screen - anchor.x) center -= half - (screen - anchor.x);
  tips.horizontalCenter = center;
  const below = tips.height > anchor.y || forceBelow;
  tips.top = below ? at(target.height * target.scaleY).y : Number.NaN;
  if (!below) tips.y = anchor.y - tips.height - 10;
}

/**
 * The horizontal direction is mirrored unless `flip` is set. The configured seconds are converted
 * to milliseconds.
 */
export function runShakeProView(view: DisplayObject, direction = 2, scale = 1, flip = false): void {
  const tween = Tween.get(view);
  for (const [i, [x, y]] of ShakeViewPosProConfig[direction].entries())
    tween.to(
      { horizontalCenter: x * scale * (flip ? 1 : -1) || 0, verticalCenter: y * scale },
      ShakeViewTimeProConfig[i] * 1000,
    );
}

/** Shakes the whole game twice. Uses only temporary offsets, so overlapping shakes or a rotated phone do no harm. */
export function runEinherharComposeShakeAnim(direction = 1, scale = 2): void {
  const tween = Tween.get(ShowAllRootView.getInstance(), { override: true });
  for (let pass = 0; pass < 2; pass++)
    for (const [i, [x, y]] of ShakeViewPosProConfig[direction].entries())
      tween.to({ anchorOffsetX: -x * scale, anchorOffsetY: -y * scale }, ShakeViewTimeProConfig[i] * 1000);
}
