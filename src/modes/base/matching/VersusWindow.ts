import { chain } from '../../../core/effects/chain';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Group, Rect } from '../../../engine';
import { followBone, type SkeletonAnimation } from '../../../ui/spine';

/** Frames before the curtain fades, and duration of the fading. */
const [WAITS, FADES] = [28, 7];
/** Time in ms after which the fight starts even if the animation has not loaded. */
const LATEST = 7000;

/** Introduces both sides of a match, with avatars and names attached to an animation. Then starts the fight. */
export abstract class VersusWindow extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private stops: (() => void)[] = [];

  declare vsSpine: SkeletonAnimation;
  declare maskComp: Rect;

  /** Bone names and the groups that are attached to them. */
  protected abstract riders(): Record<string, Group>;
  protected abstract startFight(): void;

  protected async playVersus(): Promise<void> {
    const { vsSpine: figure, maskComp } = this;
    const riders = Object.entries(this.riders());
    TimerManager.ins().doTimer(LATEST, 1, this.begin, this);
    for (const [, group] of riders) group.visible = false;
    maskComp.alpha = 1;
    await figure.loadEnsure();
    if (!this.isShow()) return;
    this.stops = riders.map(([bone, group]) => followBone(figure, bone, group, { scales: true }));
    for (const [, group] of riders) group.visible = true;
    chain(maskComp, [[WAITS], [FADES, { alpha: 0 }]]);
    await figure.play('a_1', 1).waitTrackDispose();
    this.begin();
  }

  private begin(): void {
    // The season may have ended meanwhile, which closes this window.
    if (!this.isShow()) return;
    this.startFight();
    this.CloseSelf();
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    for (const stop of this.stops) stop();
    this.stops = [];
  }
}
