import { type DisplayObject, Tween } from '../../../engine';

const OFFSETS = [20, -10, 10, -15, 8, -3, 1, 0];

/** Shakes an object that is centred in its parent. */
export function playShakeAni(target: DisplayObject, duration = 266): void {
  const tween = Tween.get(target, { override: true }).set({ verticalCenter: 0, horizontalCenter: 0 });
  for (const verticalCenter of OFFSETS) tween.to({ verticalCenter }, duration / OFFSETS.length);
}
