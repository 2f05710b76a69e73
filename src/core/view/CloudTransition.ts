import { guard } from '../../engine';
import { type Instance, registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';
import { LayerManager } from './LayerManager';

/** So many ms the clouds wait for the new scene; a lost connection is noticed by then. */
const PATIENCE = 16_000;

/** Clouds that cover the change from one scene to another. Without their figure the change simply happens. */
export class CloudTransition {
  private cloudSpine: Instance<'SkeletonAnimation'> | null = null;
  private cloudHoldingPromise: Promise<unknown> | null = null;
  /** The scene changes, and there is nothing to cover it with. */
  private bare = false;

  show(covered: () => void): void {
    if (this.cloudSpine) return;
    const clouds = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_yunwuzhuanchang');
    this.bare = !clouds;
    if (!clouds) {
      covered();
      return;
    }
    this.cloudSpine = clouds;
    clouds.horizontalCenter = clouds.verticalCenter = 0;
    LayerManager.UI_Loading.addChild(clouds);
    this.cloudHoldingPromise = clouds
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => {
        clouds.setAnimation(0, 'a_2', true);
        this.cloudHoldingPromise = null;
        TimerManager.ins().doTimer(PATIENCE, 1, this.giveUp, this);
        guard(covered);
      });
  }

  /** What was to appear has not come: the player sees again where he is. */
  private giveUp(): void {
    void this.hide(() => {});
  }

  async hide(gone: () => void): Promise<void> {
    if (this.bare) {
      this.bare = false;
      gone();
      return;
    }
    if (this.cloudHoldingPromise) await this.cloudHoldingPromise;
    const clouds = this.cloudSpine;
    if (!clouds) return;
    this.cloudSpine = null;
    TimerManager.ins().removeAll(this);
    await clouds.setAnimation(0, 'a_3', false).waitPlayEnd();
    guard(gone);
    clouds.removeFromParent();
  }
}
