import { Ease, Tween } from '../../../engine';
import { playOnce, type SkeletonAnimation } from '../../../ui/spine';

const [FASTER, FADE] = [2, 200];

/** Plays a light animation across a progress bar and fades it out. */
export async function glow(effect: SkeletonAnimation): Promise<void> {
  Tween.removeTweens(effect);
  effect.alpha = 1;
  effect.setTimeScale(FASTER);
  await playOnce(effect);
  if (effect.visible) return;
  effect.visible = true;
  Tween.get(effect).to({ alpha: 0 }, FADE, Ease.sineInOut).set({ visible: false });
}
