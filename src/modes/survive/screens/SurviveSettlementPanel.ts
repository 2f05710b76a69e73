/*
 * Shows a win or a loss with its rewards, and runs the caller's callback when the panel closes.
 */
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Stack } from '../../../ui/rows';
import { playIn } from '../../../ui/spine';

const COLUMNS = 5;

export interface SurviveSettlementPanel extends SurviveSettlementPanelSkin {}
/** Result of a battle outside the hub, which has a window of its own. */
export class SurviveSettlementPanel extends BaseEuiView {
  private closed: (() => void) | undefined;

  protected override OnOpen(closed?: () => void, win = false, rewards: Stack[] = []): void {
    this.closed = closed;
    this.currentState = win ? 'win' : 'lose';
    playIn(this.endSp);
    this.rewardGr.visible = rewards.length > 0;
    // Sizes the list to its rewards, up to five columns of 120 px: 3 rewards give 360, 7 give 600.
    this.rewardList.width = Math.min(COLUMNS, rewards.length) * 120;
    this.rewardList.updateData(rewards);
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
