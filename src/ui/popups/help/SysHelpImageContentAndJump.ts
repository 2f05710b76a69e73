/*
 * Adds a jump button and a reward display to the illustrated help. Paging, title and close
 * callback come from the base class, whose OnOpen must run first because it stores the help row
 * that onJump reads.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Util } from '../../../core/util/Util';
import type { DisplayObject } from '../../../engine';
import type { HelpRow } from './SysHelpContent';
import { SysHelpImageContent } from './SysHelpImageContent';

/** Illustrated help with a button that opens the explained system. The first visit gives a reward. */
export class SysHelpImageContentAndJump extends SysHelpImageContent {
  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.jumpBtn, this.onJump);
  }

  protected override OnOpen(
    help: HelpRow,
    callback: (() => void) | null = null,
    claimed = false,
    reward: { id: number; count: number } | null = null,
  ): void {
    super.OnOpen(help, callback);
    // The button depends on claimed alone, so it also shows when there is no reward.
    Util.setIncludeInLayoutVisible(this.jumpBtn, !claimed);
    Util.setIncludeInLayoutVisible(this.rewardGroup, !!reward && !claimed);
    // The reward group is already hidden at this point, so its old icon and count can stay.
    if (!reward) return;
    this.rewardIcon.source = ResDataPath.GetImgByID(reward.id);
    this.rewardCount.text = String(reward.count);
  }

  private onJump(): void {
    this.toTop();
    const { jumpId } = this._helpConfig!;
    // Without a jump id the tap only scrolls the text to the top, and the window stays open.
    if (!jumpId) return;
    GameModules.JumpSystem.jumpToView(jumpId);
    this.CloseSelf();
  }

  /** Components that tutorials point to. */
  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.jumpBtn };
  }
}
