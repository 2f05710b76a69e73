/*
 * Shows a popup table with two or three columns, optional column titles and an optional note.
 * `TableView` fills the title row and hands the rows to its list, and `TableItem` draws one row.
 * Both spread two texts over three labels in the same way, which keeps titles above their columns.
 */
import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { QualityUtil } from '../values/QualityUtil';

/** A row with two or three texts, optionally in a quality colour. */
export interface TableRow {
  /**
   * Texts after the third are not shown.
   */
  cells: readonly (string | number)[];
  quality?: number;
  icon?: string;
}

export interface TableData {
  title: Wording;
  heads?: readonly string[];
  rows: readonly TableRow[];
  /** Text below the table. */
  note?: string;
}

export interface TableItem extends TableItemSkin {}
export class TableItem extends ItemRenderer<TableRow> {
  protected override dataChanged(): void {
    const { cells, quality = 0, icon = '' } = this.data;
    this.currentState = cells.length > 2 ? 'three' : 'two';
    // Two texts go to the outer labels: ["Lv. 1", "5%"] becomes ["Lv. 1", "", "5%"].
    const texts = cells.length > 2 ? cells : [cells[0], '', cells[1]];
    for (const [i, label] of [this.firstLab, this.middleLab, this.lastLab].entries())
      label.text = String(texts[i] ?? '');
    Util.setIncludeInLayoutVisible(this.icon, !!icon);
    this.icon.source = icon;
    // Rows 0, 2, 4 and so on get a background, which makes stripes.
    this.bg.visible = this.itemIndex % 2 === 0;
    QualityUtil.SetQualityShowBG(this.qualityBg, quality);
    // Quality 0, also the default, means no quality colour.
    this.qualityBg.visible = quality > 0;
  }
}

export interface TableView extends TableViewSkin {}

/** Small table with column titles, for example the effect of each level or the probabilities of a draw. */
export class TableView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(data: TableData): void {
    // Opening and resuming share one path, so new data replaces the title, column titles, rows and
    // note together.
    this.OnResume(data);
  }

  protected override OnResume({ title, heads = [], rows, note = '' }: TableData): void {
    this.commonWin.Title = BaseView.parseName(title);
    Util.setIncludeInLayoutVisible(this.headGroup, heads.length > 0);
    // Without column titles both entries are undefined, and the loop turns them into empty texts.
    const texts = heads.length > 2 ? heads : [heads[0], '', heads[1]];
    for (const [i, label] of [this.firstLab, this.middleLab, this.lastLab].entries()) label.text = texts[i] ?? '';
    // The list gets its own array, as the caller's rows are read-only.
    this.list.updateData([...rows], true);
    this.noteLab.text = note;
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
  }
}
