/*
 * Sets the probabilities of two draws side by side, one row per quality. The window chooses
 * between a layout with column heads and one without, then passes the rows to its list, where the
 * cell class fills both columns.
 */
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { percent } from '../../values/percent';
import { QualityUtil } from '../../values/QualityUtil';

/** Probabilities of a quality in two different draws, in 1/10000. */
export interface DoubleChanceRow {
  quality: number;
  /**
   * In the same unit as value2: 500 against 1000 means 5 % against 10 %.
   */
  value1: number;
  value2: number;
  icon?: string;
}

export interface ShowChanceView2 extends ShowChanceView2Skin {}

/** Compares the probabilities of two draws. `heads` says what the two columns are. */
export class ShowChanceView2 extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(rows: readonly DoubleChanceRow[], title = '', heads?: readonly [string, string]): void {
    // An empty title also falls back to the standard one.
    this.commonWin.Title = title || text(30036051); // 概率一览
    this.currentState = heads ? 'headed' : 'plain';
    // Both labels are written even without heads, so that the texts of an earlier opening do not
    // remain.
    [this.headLab1.text, this.headLab2.text] = heads ?? ['', ''];
    this.list.updateData(rows);
  }
}

export interface ShowChanceCell2 extends ShowChanceCell2Skin {}
export class ShowChanceCell2 extends ItemRenderer<DoubleChanceRow> {
  protected override dataChanged(): void {
    // The default clears the picture when a reused cell gets a row without an icon.
    const { quality, value1, value2, icon = '' } = this.data;
    for (const ground of [this.bg1, this.bg2]) QualityUtil.SetQualityShowBG(ground, quality);
    this.valueLabel1.text = percent(value1);
    this.valueLabel2.text = percent(value2);
    this.qualityLabel.text = QualityUtil.getQualityName(quality);
    this.icon.source = icon;
  }
}
