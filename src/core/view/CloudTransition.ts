import { type Instance, registry } from '../modules/registry';
import { LayerManager } from './LayerManager';

/** Clouds that cover the change from one scene to another. Without their figure the change simply happens. */
export class CloudTransition {
  private cloudSpine: Instance<'SkeletonAnimation'> | null = null;
  private cloudHoldingPromise: Promise<unknown> | null = null;

  show(covered: () => void): void {
    if (this.cloudSpine) return;
    const clouds = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_yunwuzhuanchang');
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
        covered();
      });
  }

  async hide(gone: () => void): Promise<void> {
    if (!this.cloudSpine) {
      if (!registry.has('SpineHelper')) gone();
      return;
    }
    if (this.cloudHoldingPromise) await this.cloudHoldingPromise;
    const clouds = this.cloudSpine;
    if (!clouds) return;
    this.cloudSpine = null;
    await clouds.setAnimation(0, 'a_3', false).waitPlayEnd();
    gone();
    clouds.removeFromParent();
  }
}
