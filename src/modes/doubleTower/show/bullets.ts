/*
 * Draws a projectile as a picture or a looping animation, and turns the same container into its
 * hit effect. InitModel fills the container, SetPos moves it, and playHit resets its transform,
 * registers Release as the end callback and swaps the content. The callback has to be set before
 * the effect is created, because a missing effect calls it at once.
 */
import { Container, Event, Image } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import type { BulletModel, Point } from '../battle/show';

const PICTURE = 1;

/** Creates a picture that centres itself on its position when it is loaded. */
export function centred(source: string): Image {
  const image = new Image();
  // Registered before the source is set, so that a picture which completes immediately is still
  // centred.
  image.once(Event.COMPLETE, () => {
    image.anchorOffsetX = image.width / 2;
    image.anchorOffsetY = image.height / 2;
  });
  image.source = source;
  return image;
}

/** Model of a bullet and its hit effect. */
export class DoubleTowerEffBaseModel extends Container implements BulletModel {
  private content: SkeletonAnimation | Image | null = null;
  private animEnd?: () => void;

  InitModel(showType: number, res: string, scale: number): void {
    if (showType === PICTURE) this.content = centred(res);
    else {
      this.content = SpineHelper.createAsyncSpine(res);
      (this.content as SkeletonAnimation | null)?.setAnimation(0, 'a_1', true);
    }
    if (!this.content) return;
    this.content.scaleX = this.content.scaleY = scale;
    this.addChild(this.content);
  }

  SetPos({ x, y }: Point): void {
    this.x = x;
    this.y = y;
  }

  setAnimEndCallback(end: () => void): void {
    this.animEnd = end;
  }

  createHitEffect(name: string): void {
    const effect = SpineHelper.createAsyncSpine(name);
    if (!effect) {
      this.animEnd?.();
      return;
    }
    this.removeChildren();
    this.content = effect;
    this.addChild(effect);
    void effect
      .setAnimation(0, 'a_1')
      .waitTrackDispose()
      .then(() => this.animEnd?.());
  }

  playHit(name: string, scale: number, isMirrored: boolean, at: Point): void {
    this.SetPos(at);
    this.rotation = 0;
    this.visible = true;
    // The effect gets no scale of its own, so the container carries it: 0.5 mirrored gives scaleX
    // -0.5 and scaleY 0.5.
    this.scaleX = isMirrored ? -scale : scale;
    this.scaleY = scale;
    this.setAnimEndCallback(() => this.Release());
    this.createHitEffect(name);
  }

  Release(): void {
    // The effect's promise reads this field only when it settles, so clearing it makes a late end
    // do nothing.
    this.animEnd = undefined;
    this.removeFromParent();
  }
}
