/*
 * Lists how likely each quality is in a draw. The window sets its title and passes the rows to its
 * list, and the row class turns one ChanceRow into a coloured background, a name and a percentage.
 */
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { percent } from '../../values/percent';
import { QualityUtil } from '../../values/QualityUtil';

/** Kinds of probabilities that the window can list. */
export enum ShowChanceType {
  Quality = 1,
}

/** Probability of a quality, in 1/10000. */
export interface ChanceRow {
  id: number;
  /**
   * For example, 1234 stands for 12.34 %.
   */
  value: number;
}

export interface ShowChanceView extends ShowChanceViewSkin {}

/** Shows the probability of each quality in a draw. */
export class ShowChanceView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(kind: ShowChanceType, rows: readonly ChanceRow[], title = ''): void {
    this.commonWin.Title = title || text(30032318); // 概率公示
    // Another kind would set only the title and leave the list as it was, so a new enum member
    // needs its own branch here.
    if (kind === ShowChanceType.Quality) this.list.updateData(rows);
  }
}

export interface ShowChanceQualityItem extends ShowChanceQualityItemSkin {}
export class ShowChanceQualityItem extends ItemRenderer<ChanceRow> {
  protected override dataChanged(): void {
    const { id, value } = this.data;
    // The id is the quality itself: it selects both the background and the name.
    QualityUtil.SetQualityShowBG(this.bg, id);
    this.nameLabel.text = `${QualityUtil.getQualityName(id)}:`;
    this.valueLabel.text = percent(value, 2);
  }
}
