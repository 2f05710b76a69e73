import { Ease, type EaseFunction, Tween } from '../../engine';
import { GameConst } from '../constants/GameConst';

type Props = Record<string, unknown>;
/** One step: duration in frames of 1/30 s, target properties and easing. Without properties it is a pause. */
export type Movement = readonly [frames: number, props?: Props | null, ease?: EaseFunction];

export const FRAME = GameConst.SEC_MILLI_PER_FRAME;
export const scale = (value: number): Props => ({ scaleX: value, scaleY: value });

export function follow(tween: Tween, movements: readonly Movement[]): Tween {
  for (const [frames, props, ease = Ease.linear] of movements) {
    if (props) tween.to({ ...props }, frames * FRAME, ease);
    else tween.wait(frames * FRAME);
  }
  return tween;
}

/**
 * Builds a tween from steps: `chain(title, [[0, scale(0.5)], [3, scale(1.11), Ease.cubicOut], [6, scale(1)]])`. Replaces running tweens of
 * the target. Continue the returned tween with `call`.
 */
export const chain = (target: object, movements: readonly Movement[], loop = false): Tween =>
  follow(Tween.get(target, { loop, override: true }), movements);
