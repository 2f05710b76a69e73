import { type Image, Tween } from '../../engine';

const [UP, TIME] = [30, 400];

/** Animates the arrow next to a value that has just increased. */
export function showRise(arrow: Image, hasRisen = false): void {
  Tween.removeTweens(arrow);
  Object.assign(arrow, { visible: hasRisen, verticalCenter: 0, alpha: 1 });
  if (hasRisen) Tween.get(arrow).to({ verticalCenter: -UP, alpha: 0 }, TIME);
}
