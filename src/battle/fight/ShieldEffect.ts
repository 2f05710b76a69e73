/*
 * Plays a shield's life around a fighter: it appears, stays in a loop, may grow, and breaks when
 * switched off. The `effect` field is the only state; it holds the current animation, or null
 * without a shield.
 */
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import type { Fighter } from './Fighter';

const FILE = 'sp_skill_buff_changshengjue_1411';
/** Animations: appear, stay, break and grow. */
const [COME, STAY, BREAK, GROW] = ['a_1', 'a_2', 'a_3', 'a_4'];

/** Effect around a fighter with a shield. */
export class ShieldEffect {
  private effect: SkeletonAnimation | null = null;

  constructor(private readonly fighter: Fighter) {}

  show(isOn: boolean): void {
    const { effect, fighter } = this;
    // Repeated calls with the same state change nothing, so the appearance does not restart.
    if (isOn === !!effect) return;
    if (effect) {
      // Cleared before the break animation ends, so a new shield can appear while the old one is
      // still breaking.
      this.effect = null;
      void effect
        .setAnimation(0, BREAK, false)
        .waitPlayEnd()
        .then(() => effect.removeFromParent());
      return;
    }
    this.effect = SpineHelper.createAsyncSpine(FILE);
    if (!this.effect) return;
    fighter.hang(this.effect);
    fighter.addChild(this.effect);
    this.playThenStay(COME);
  }

  strengthen(): void {
    this.playThenStay(GROW);
  }

  /**
   * The loop starts only if this effect is still the current one; otherwise a late callback would
   * interrupt the break animation.
   */
  private playThenStay(name: string): void {
    const { effect } = this;
    void effect
      ?.setAnimation(0, name, false)
      .waitPlayEnd()
      .then(() => effect === this.effect && effect.setAnimation(0, STAY, true));
  }

  /**
   * Removes the shield at once, without the break animation.
   */
  clear(): void {
    this.effect?.removeFromParent();
    this.effect = null;
  }
}
