/*
 * Plays one spine animation and then returns itself to the object pool for the next use.
 */
import { Container } from '../../../engine';
import { SpineHelper } from '../../../ui/spine';
import { SurviveObjectPool } from '../SurviveObjectPool';

/** An effect that plays once. */
export class SurviveEffectEntity extends Container {
  private spGr: Container | undefined;

  init(name: string, scale: number): void {
    this.spGr ??= this.addChild(new Container());
    this.spGr.removeChildren();
    const sp = SpineHelper.createAsyncSpine(name);
    if (!sp) {
      this.end();
      return;
    }
    this.spGr.addChild(sp);
    sp.scaleX = sp.scaleY = scale;
    // The parent check ignores the end of an animation that a later init has already removed; it
    // would otherwise cut off the new effect.
    void sp
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => sp.parent && this.end());
  }

  private end(): void {
    this.spGr?.removeChildren();
    this.removeFromParent();
    SurviveObjectPool.ins().returnObject(this);
  }
}
