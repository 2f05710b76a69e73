import { scoreRows } from '../../../activity/base/milestones';
import type { ScoreRow } from '../../../activity/base/tables';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { ActivityNewAlchemyData } from './data';

interface Preview {
  says: string;
  rewards: readonly Stack[];
  isReached: boolean;
}

export interface AlchemyDrawPreviewPanel extends AlchemyDrawPreviewPanelSkin {}
/** Score rewards of the chests: one-time ones, then repeating ones. */
export class AlchemyDrawPreviewPanel extends BaseEuiView {
  static override openCheck(): boolean {
    return !!ActivityNewAlchemyData.getActivityData();
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    const data = ActivityNewAlchemyData.getActivityData();
    if (!data) return;
    const [once, again] = scoreRows(data.id).map((rows) => [...rows].sort((a, b) => a.score - b.score));
    const last = once.at(-1)?.score ?? 0;
    const first = ({ score, rewards }: ScoreRow): Preview => ({
      says: String(score),
      rewards,
      isReached: score <= data.score,
    });
    const later = ({ score, rewards }: ScoreRow): Preview => ({ says: `+${score}`, rewards, isReached: false });
    this.scoreLab.text = String(data.score);
    this.list.updateData(once.map(first));
    this.againLab.text = say('满 {0} 积分后，每 {1} 积分循环可得', last, again.at(-1)?.score ?? 0);
    this.againGr.visible = again.length > 0;
    this.againList.updateData(again.map(later));
  }
}

export interface AlchemyDrawPreviewItem extends AlchemyDrawPreviewItemSkin {}
export class AlchemyDrawPreviewItem extends ItemRenderer<Preview> {
  protected override dataChanged(): void {
    const { says, rewards, isReached } = this.data;
    this.currentState = isReached ? 'reached' : 'normal';
    this.pointLabel.text = says;
    this.rewardList.updateData(rewards);
  }
}
