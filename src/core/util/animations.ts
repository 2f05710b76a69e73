import { type DisplayObject, Ease, frame, Tween } from '../../engine';
import { GameConst } from '../constants/GameConst';

const STEP = GameConst.SEC_MILLI_PER_FRAME;

const channels = (color: number): number[] => [color >> 16, (color >> 8) & 255, color & 255];

/** Animates the tint of an object. */
export function colorTo(object: DisplayObject, color: number, duration: number, wait = 0, callback?: () => void): void {
  const from = channels(object.tint);
  const increments = channels(color).map((to, i) => Math.trunc((to - from[i]) / (duration / STEP)));
  const start = (): void => {
    const began = frame.now();
    const tick = (now: number): void => {
      const steps = Math.floor((now - began) / STEP);
      if (steps * STEP < duration) {
        const [r, g, b] = from.map((channel, i) => channel + steps * increments[i]);
        object.tint = (r << 16) | (g << 8) | b;
        return;
      }
      frame.stop(tick);
      object.tint = color;
      callback?.();
    };
    frame.start(tick);
  };
  Tween.get(object).wait(wait).call(start);
}

/** Shakes an object forever to attract attention. */
export function playShakeAni(object: DisplayObject): void {
  const { SEC_SHAKE_ROTATION: turn, SEC_SHAKE_TIME: time } = GameConst;
  const tween = Tween.get(object, { loop: true }).to({ rotation: -turn }, time);
  for (let i = 0; i < 7; i++) tween.to({ rotation: i % 2 ? -turn : turn }, 2 * time);
  tween.to({ rotation: 0 }, time).wait(1000);
}

/** Scales an object down and up once, or in a loop with the rest of the returned tween. `base` is its normal scale. */
export function bounce(object: DisplayObject, loop = false, base = 1): Tween {
  const scale = (value: number) => ({ scaleX: value * base, scaleY: value * base });
  return Tween.get(object, { loop, override: true })
    .set(scale(1))
    .to(scale(0.74), 66, Ease.quadInOut)
    .to(scale(1.12), 100, Ease.quadInOut)
    .to(scale(1.16), 66)
    .to(scale(0.94), 100, Ease.quadInOut)
    .to(scale(1), 133, Ease.quadInOut);
}

/** Bounces an object forever, once a second. */
export function playBubbleTipAnim(object: DisplayObject): void {
  bounce(object, true).wait(1000);
}
