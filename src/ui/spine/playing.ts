import { ResDataPath } from '../../core/resources/ResDataPath';
import { type DisplayObject, Ease, frame, Phase, Tween } from '../../engine';
import type { SkeletonAnimation } from './SkeletonAnimation';
import { SpineHelper } from './SpineHelper';

const STANDS = 'm_stand_1';

/**
 * Shows the idle figure of an appearance id, or with a file name. Hides it if the id has no figure. Pets and monsters have their own figures for windows:
 * `ResDataPath.GetSpineShow`.
 */
export function showStanding(figure: SkeletonAnimation, look: number | string = 0, action = STANDS): void {
  const file = typeof look === 'string' ? look : ResDataPath.GetAppearanceById(look);
  if (figure.res === file && figure.isRepeating(action)) return;
  figure.res = file;
  if (file) figure.setAnimation(0, action, true);
}

/** Shows a moving decoration, such as a title or the frame of an avatar. Its file decides how its only animation is called. */
export function showDecoration(figure: SkeletonAnimation, file: string): void {
  if (figure.res === file) return;
  figure.res = file;
  const play = (): void => {
    const animation = figure.hasAnimation('a_1') ? 'a_1' : figure.skeletonData?.animations[0]?.name;
    if (figure.res === file && animation) figure.setAnimation(0, animation, true);
  };
  void figure.loadEnsure().then(play, () => {});
}

/** Like `showStanding`, or shows a component in place of the figure. Returns what is shown. */
export function showSubject(
  figure: SkeletonAnimation,
  subject?: number | string | DisplayObject,
  action?: string,
): DisplayObject {
  const place = figure.parent!;
  for (const other of place.children.filter((child) => child !== figure)) other.removeFromParent();
  const isLook = typeof subject !== 'object';
  showStanding(figure, isLook ? subject : 0, action);
  return isLook ? figure : place.addChild(subject);
}

/**
 * Shows an effect, plays it once and hides it. Returns false if another animation has replaced it, for example because this function was
 * called again. Taps reach what lies behind the effect, such as its button.
 */
export async function playOnce(effect: SkeletonAnimation, name = 'a_1'): Promise<boolean> {
  effect.touchEnabled = false;
  effect.visible = true;
  const isPlayed = await effect.setAnimation(0, name).waitTrackDispose();
  if (isPlayed) effect.visible = false;
  return isPlayed;
}

/** Playback speed, and duration in ms of fading out. */
const GLOW = { speed: 2, fade: 200 };

/** Plays the light that runs along a growing progress bar, and fades it out. Resolves when the fading begins. */
export async function glow(effect: SkeletonAnimation): Promise<void> {
  Tween.removeTweens(effect);
  effect.alpha = 1;
  effect.setTimeScale(GLOW.speed);
  if (!(await playOnce(effect))) return;
  effect.visible = true;
  Tween.get(effect).to({ alpha: 0 }, GLOW.fade, Ease.sineInOut).set({ visible: false });
}

/** Object → the last effect on top of it. */
const above = new WeakMap<DisplayObject, SkeletonAnimation>();

/**
 * Plays an effect once on top of an object, such as a pressed button. Ends the previous one, because the effects of quick taps would hide the
 * button.
 */
export async function playOver(target: DisplayObject, file: string, name = 'a_1'): Promise<void> {
  const effect = target.parent && SpineHelper.createAsyncSpine(file);
  if (!effect) return;
  above.get(target)?.stop();
  above.set(target, effect);
  effect.includeInLayout = false;
  effect.x = target.x + (target.width / 2 - target.anchorOffsetX) * target.scaleX;
  effect.y = target.y + (target.height / 2 - target.anchorOffsetY) * target.scaleY;
  target.parent!.addChild(effect);
  await playOnce(effect, name);
  effect.removeFromParent();
}

/** Plays the first animation once, then repeats the second forever. */
export function playIn(figure: SkeletonAnimation, first = 'a_1', then = 'a_2'): void {
  figure.play(first, 1).add(then, 0);
}

interface Follow {
  /** Also applies the bone's rotation and scale. */
  turns?: boolean;
  scales?: boolean;
}

/** Keeps an object at a bone's position while the figure is on the stage. Returns a function that stops it. */
export function followBone(
  figure: SkeletonAnimation,
  bone: string,
  part: DisplayObject,
  { turns = false, scales = false }: Follow = {},
): () => void {
  let wasShown = false;
  const stop = (): void => frame.stop(follow, part, Phase.Tween);
  function follow(): void {
    if (!figure.stage) {
      if (wasShown) stop();
      return;
    }
    wasShown = true;
    const place = part.parent && SpineHelper.getBoneNodeInfo(figure, bone, part.parent);
    if (!place) return;
    part.x = place.pos.x;
    part.y = place.pos.y;
    if (turns) part.rotation = place.rotation;
    if (scales) Object.assign(part, { scaleX: place.scaleX, scaleY: place.scaleY });
  }
  // Figures are updated earlier in the same phase.
  frame.start(follow, part, Phase.Tween);
  return stop;
}
