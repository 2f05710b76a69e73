import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Stack } from '../../../ui/rows';
import { playIn } from '../../../ui/spine';

const COLUMNS = 5;

export interface SurviveSettlementPanel extends SurviveSettlementPanelSkin {}
/** Result of a battle outside the hub, which has a window of its own. */
export class SurviveSettlementPanel extends BaseEuiView {
  protected override OnOpen(_unused?: unknown, win = false, rewards: Stack[] = []): void {
    this.currentState = win ? 'win' : 'lose';
    playIn(this.endSp);
    this.rewardGr.visible = rewards.length > 0;
    this.rewardList.width = Math.min(COLUMNS, rewards.length) * 120;
    this.rewardList.updateData(rewards);
  }
}
