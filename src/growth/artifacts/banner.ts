import { type DisplayObject, Tween } from '../../engine';
import { playIn, type SkeletonAnimation } from '../../ui/spine';

const [STAYS, GOES] = [850, 200];

/** Shows a large result text. If it is already visible, restarts only its timer. */
export function callOut(banner: SkeletonAnimation, file: string): void {
  const stands: boolean = banner.visible && banner.res === file;
  banner.res = file;
  Object.assign<DisplayObject, Partial<DisplayObject>>(banner, { visible: true, alpha: 1 });
  if (!stands) playIn(banner);
  Tween.get(banner, { override: true }).wait(STAYS).to({ alpha: 0 }, GOES).set({ visible: false });
}
