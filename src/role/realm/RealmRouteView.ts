/*
 * Lists the configured stages, scrolls to the player's own and offers the way back to the realm
 * window. The list is rebuilt on opening and whenever the stage changes.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { openWindow } from '../../ui/windows';
import { currentStage } from './breakthrough';

const FLOW = 30;

export interface RealmRouteView extends RealmRouteViewSkin {}
/** Overview of all stages. */
export class RealmRouteView extends BaseEuiView {
  static override IS_FULL = true;

  protected override initUI(): void {
    this.wave.source = 'xb_bm_wave';
    this.wave.endSpeed = FLOW;
    this.wave.playAnim(true);
    this._AddClick(this.upgradeBtn, this.toRealm);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.STAGE_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    // Number-like keys come in ascending order, so stage n stands at index n - 1 provided that the
    // stages run from 1 without gaps.
    const stages = Object.keys(GameModules.Config.RoleStageConfig ?? {}).map((stage) => ({ stage: Number(stage) }));
    this.list.updateData(stages);
    // The list must be laid out with its new rows before a scroll position can be worked out.
    this.validateNow();
    const stage = currentStage();
    // Stage 5, for example, scrolls to index 4.
    this.scrollOnce(this.list, stage, () => UIUtils.ScrollToIndex(this.list, stage - 1, this.scroller.height));
  }

  /** Returns to the realm, which is often open below. */
  private toRealm(): void {
    // Closes first, so that the realm window is not left behind this one.
    this.CloseSelf();
    openWindow('RealmView');
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.upgradeBtn };
  }
}
