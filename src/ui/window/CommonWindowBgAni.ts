/*
 * Adds two spine effects and an entrance to the common window frame. The effects are created with
 * the children and sit just below the title group. Playing the entrance needs them, so it has to
 * follow `childrenCreated`; before that only the view stack fades in.
 */
import { type DisplayObject, Ease, Tween } from '../../engine';
import { SkeletonAnimation } from '../spine';
import { CommonWindowBg } from './CommonWindowBg';

const FADE = 334;
const BEAT = 134;

function fadeIn(part: DisplayObject | undefined, wait: number): void {
  if (part) Tween.get(part, { override: true }).set({ alpha: 0 }).wait(wait).to({ alpha: 1 }, FADE, Ease.sineInOut);
}

/** Frame with an entrance animation for its parts, and effects at the top and bottom. */
export class CommonWindowBgAni extends CommonWindowBg {
  declare spine_1: SkeletonAnimation | undefined;
  declare spine_2: SkeletonAnimation | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.spine_1 = this.addFlash();
    this.spine_1.top = 54;
    this.spine_2 = this.addFlash();
    this.spine_2.bottom = 86;
  }

  private addFlash(): SkeletonAnimation {
    const flash = new SkeletonAnimation();
    flash.res = 'sp_ui_chuangkou';
    flash.horizontalCenter = 0;
    flash.scaleX = flash.scaleY = 0.6;
    // Inserting at the title group's own index pushes it up, so the effect lies beneath the title.
    return this.addChildAt(flash, this.getChildIndex(this.titleGroup!));
  }

  playAnimation(): void {
    fadeIn(this.viewStack, 400);
    const { spine_1, spine_2, closeBtn } = this;
    if (!spine_1 || !spine_2) return;
    fadeIn(this.childrenTabBar, 400);
    fadeIn(this.titleLabel, 534);
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    // The button is hidden for 500, appears at scale 0.3 and swings past full size, settling at
    // 500 + 3 × 134 = 902.
    if (closeBtn)
      Tween.get(closeBtn, { override: true })
        .set({ alpha: 0 })
        .wait(500)
        .set({ alpha: 1, ...to(0.3) })
        .to(to(1.3), BEAT, Ease.sineInOut)
        .to(to(0.92), BEAT, Ease.sineInOut)
        .to(to(1), BEAT, Ease.sineInOut);
    spine_1.setAnimation(0, 'a_2');
    spine_2.setAnimation(0, 'a_1');
  }
}
