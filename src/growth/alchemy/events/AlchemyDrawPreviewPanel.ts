/*
 * Lists which rewards the event's score brings. On opening, the panel splits the score rows into
 * one-time and repeating ones and turns both into the same preview shape, which the two item
 * renderers then draw. The content is built once per opening and does not follow later changes of
 * the score.
 */
import { scoreRows } from '../../../activity/base/milestones';
import type { ScoreRow } from '../../../activity/base/tables';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { showInColumns } from '../../../ui/columns';
import type { Stack } from '../../../ui/rows';
import { ActivityNewAlchemyData } from './data';

interface Preview {
  says: string;
  rewards: readonly Stack[];
  isReached?: boolean;
  /** Side of the line on which the rewards are. */
  isLeft?: boolean;
}

/** Distance of the rewards from the line in px. */
const ASIDE = 150;
const COLUMNS = 5;

export interface AlchemyDrawPreviewPanel extends AlchemyDrawPreviewPanelSkin {}
/** Score rewards of the chests: one-time ones with the highest score at the top, and repeating ones. */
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
    // The first list has the one-time rows, the second the repeating ones. Rows without rewards
    // are dropped before sides are assigned, so they leave no gap in the alternation.
    const [once, again] = scoreRows(data.id).map((rows) => rows.filter(({ rewards }) => rewards.length));
    // The 0 covers an empty list, for which Math.max would return -Infinity.
    const last = (rows: readonly ScoreRow[]): number => Math.max(0, ...rows.map(({ score }) => score));
    // Sides are assigned in table order, before sorting, so a row keeps its side wherever it ends
    // up. Rows of 100, 200 and 300 become left, right, left and are then shown as 300, 200, 100.
    const steps = once.map((row, i) => ({ ...row, isLeft: i % 2 === 0 })).sort((a, b) => b.score - a.score);
    this.scoreLab.text = String(data.score);
    this.list.updateData(
      steps.map(({ score, rewards, isLeft }): Preview => {
        return { says: String(score), rewards, isReached: score <= data.score, isLeft };
      }),
    );
    this.againLab.text = say('满 {0} 积分后，每 {1} 积分循环可得', last(once), last(again));
    this.againGr.visible = again.length > 0;
    const later = again.map(({ score, rewards }): Preview => ({ says: `+${score}`, rewards }));
    showInColumns(this.againList, later, COLUMNS);
  }
}

export interface AlchemyDrawPreviewItem extends AlchemyDrawPreviewItemSkin {}
/** A one-time reward beside the line. */
export class AlchemyDrawPreviewItem extends ItemRenderer<Preview> {
  protected override dataChanged(): void {
    const { says, rewards, isReached, isLeft } = this.data;
    // Reached means that the player's score is equal to or above that of the row.
    this.currentState = isReached ? 'reached' : 'ahead';
    this.pointLabel.text = says;
    this.rewardScroller.horizontalCenter = isLeft ? -ASIDE : ASIDE;
    this.rewardList.updateData(rewards);
  }
}

export interface AlchemyDrawAgainItem extends AlchemyDrawAgainItemSkin {}
/** A repeating reward. */
export class AlchemyDrawAgainItem extends ItemRenderer<Preview> {
  protected override dataChanged(): void {
    this.pointLabel.text = this.data.says;
    this.rewardList.updateData(this.data.rewards);
  }
}
