import { type DisplayObject, Tween } from '../../engine';
import { playIn, type SkeletonAnimation } from '../../ui/spine';

const [STAYS, GOES] = [850, 200];

/** Calls out in large words what has become of a step. Who repeats it sees the same words stand until he is done. */
export function callOut(banner: SkeletonAnimation, file: string): void {
  const stands: boolean = banner.visible && banner.res === file;
  banner.res = file;
  Object.assign<DisplayObject, Partial<DisplayObject>>(banner, { visible: true, alpha: 1 });
  if (!stands) playIn(banner);
  Tween.get(banner, { override: true }).wait(STAYS).to({ alpha: 0 }, GOES).set({ visible: false });
}
