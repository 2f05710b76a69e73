import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { CostItemData } from '../../ui/currency/CostItem';
import type { Stack } from '../../ui/rows';
import { ignoreGameTaps } from '../base/miniGames/ignoreGameTaps';
import { type Outcome, showOutcome } from '../base/miniGames/outcome';

export interface GameResult {
  score: number;
  /** Default: `over`, for a game without a goal. */
  outcome?: Outcome;
  /** The name of the game. */
  title?: string;
  /** What a lost run lacked. */
  missing?: string;
  desc?: string;
  rewards?: Stack[];
  hideScore?: boolean;
  /** Offers another run for its cost. */
  again?: { cost: CostItemData; start(): void };
}

export interface NormalGameSettlementView extends NormalGameSettlementViewSkin {}
/** Result of a hub game. Missing values are hidden. `closed` closes the game. */
export class NormalGameSettlementView extends BaseEuiView {
  private closed: (() => void) | undefined;
  private again: GameResult['again'];

  protected override initUI(): void {
    // Stays open until the server has started the run.
    this._AddClick(this.againBtn, () => this.again?.start());
  }

  protected override OnOpen(result: GameResult, closed?: () => void): void {
    const { score, outcome = 'over', title = '', missing = '', desc = '', rewards = [], hideScore, again } = result;
    Object.assign(this, { closed, again });
    this.commonWin.Title = title;
    showOutcome(outcome, this.spFront, this.spBack);
    this.scoreLab.text = String(score);
    this.missingLab.text = missing;
    this.descLab.text = desc;
    this.listReward.updateData(rewards);
    if (again) this.costItem.data = again.cost;
    const shown = UIUtils.setIncludeInLayoutVisible;
    shown(this.groupScore, !hideScore);
    shown(this.missingLab, !!missing);
    shown(this.groupDesc, !!desc);
    shown(this.groupReward, rewards.length > 0);
    shown(this.noRewardLab, !rewards.length && outcome !== 'over');
    shown(this.againGr, !!again);
    ignoreGameTaps(this, this.againBtn);
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
