import { guard } from '../../engine';
import { type Instance, registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';
import { holdScreen } from './holdScreen';
import { LayerManager } from './LayerManager';

/** Maximum time in ms that the clouds wait for the new scene. A lost connection is detected before that. */
const TIMEOUT_MS = 16_000;

/** Maximum time in ms that a change of the scene waits for the pictures of the clouds. */
const PATIENCE = 4000;

/** Screen height in px for which the clouds are drawn. */
const DRAWN_HEIGHT = 1280;

/** Centres the clouds, and enlarges them for a longer screen. */
function fitClouds(clouds: Instance<'SkeletonAnimation'>): void {
  clouds.horizontalCenter = clouds.verticalCenter = 0;
  const { stage } = LayerManager.UI_Loading;
  clouds.scaleX = clouds.scaleY = Math.max(1, (stage?.stageHeight ?? 0) / DRAWN_HEIGHT);
}

const CLOUDS = 'sp_ui_yunwuzhuanchang';

/** Loads the clouds before their first use. Otherwise, the screen would stand still after the tap until they have arrived. */
export const preloadClouds = (): void => void registry.get('SpineHelper')?.dataOf(CLOUDS);

/** Creates clouds that fit the screen. Null if their animation is missing. */
export function createClouds(): Instance<'SkeletonAnimation'> | null {
  const clouds = registry.get('SpineHelper')?.createAsyncSpine(CLOUDS) ?? null;
  if (clouds) fitClouds(clouds);
  return clouds;
}

/** Resolves when the clouds have closed, or if their pictures have not arrived in time. */
export function closeClouds(clouds: Instance<'SkeletonAnimation'>): Promise<void> {
  return new Promise((resolve) => {
    const closed = (): void => {
      TimerManager.ins().removeAll(clouds);
      resolve();
    };
    const late = () => clouds.stage && !clouds.loaded && closed();
    TimerManager.ins().doTimer(PATIENCE, 1, late, clouds);
    void clouds.setAnimation(0, 'a_1', false).waitPlayEnd().then(closed);
  });
}

/** Resolves when the clouds have opened. Without their pictures, there is nothing to open. */
export const openClouds = async (clouds: Instance<'SkeletonAnimation'>): Promise<void> => {
  if (clouds.loaded) await clouds.setAnimation(0, 'a_3', false).waitPlayEnd();
};

/** Covers the change between two scenes with clouds. If their animation is missing, the scene changes without them. */
export class CloudTransition {
  private cloudSpine: Instance<'SkeletonAnimation'> | null = null;
  private cloudHoldingPromise: Promise<unknown> | null = null;
  /** The cloud animation is missing, so the scene changes uncovered. */
  private bare = false;

  /** Runs `covered` as soon as the clouds cover the screen, which may be now. */
  show(covered: () => void): void {
    if (this.cloudSpine) {
      if (this.cloudHoldingPromise) void this.cloudHoldingPromise.then(() => guard(covered));
      else {
        // The second scene gets the full time to appear.
        TimerManager.ins().doTimer(TIMEOUT_MS, 1, this.giveUp, this);
        guard(covered);
      }
      return;
    }
    const clouds = createClouds();
    this.bare = !clouds;
    if (!clouds) {
      covered();
      return;
    }
    this.cloudSpine = clouds;
    LayerManager.UI_Loading.addChild(clouds);
    // The clouds close over the screen as it is now, even if a window closes meanwhile.
    const uncover = holdScreen(LayerManager.UI_Marquee);
    this.cloudHoldingPromise = closeClouds(clouds).then(() => {
      clouds.setAnimation(0, 'a_2', true);
      this.cloudHoldingPromise = null;
      uncover();
      TimerManager.ins().doTimer(TIMEOUT_MS, 1, this.giveUp, this);
      guard(covered);
    });
  }

  /** Timeout: the new scene did not appear, so show the old one again. */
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
    await openClouds(clouds);
    guard(gone);
    clouds.removeFromParent();
  }
}
