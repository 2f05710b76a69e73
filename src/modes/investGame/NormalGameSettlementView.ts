import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Stack } from '../../ui/rows';
import { playIn } from '../../ui/spine';

export interface GameResult {
  score: number;
  desc?: string;
  rewards?: Stack[];
  hideScore?: boolean;
}

export interface NormalGameSettlementView extends NormalGameSettlementViewSkin {}
/** Result of a hub game. Missing values are hidden. `closed` closes the game. */
export class NormalGameSettlementView extends BaseEuiView {
  private closed: (() => void) | undefined;

  protected override OnOpen({ score, desc, rewards = [], hideScore }: GameResult, closed?: () => void): void {
    this.closed = closed;
    playIn(this.spBack);
    playIn(this.spFront);
    this.scoreLab.text = String(score);
    this.descLab.text = desc ?? '';
    UIUtils.setIncludeInLayoutVisible(this.groupDesc, !!desc);
    this.listReward.updateData(rewards);
    UIUtils.setIncludeInLayoutVisible(this.groupReward, rewards.length > 0);
    UIUtils.setIncludeInLayoutVisible(this.groupScore, !hideScore);
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
