import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { QualityUtil } from '../values/QualityUtil';

/** One line: two or three texts, in the colour of a quality where it has one. */
export interface TableRow {
  cells: readonly (string | number)[];
  quality?: number;
  icon?: string;
}

export interface TableData {
  title: Wording;
  heads?: readonly string[];
  rows: readonly TableRow[];
  /** Stands below the table. */
  note?: string;
}

/** A chance in ten-thousandths, as the player reads it. */
export const percent = (chance: number): string => `${(chance / 100).toFixed(2)}%`;

export interface TableItem extends TableItemSkin {}
export class TableItem extends ItemRenderer<TableRow> {
  protected override dataChanged(): void {
    const { cells, quality = 0, icon = '' } = this.data;
    this.currentState = cells.length > 2 ? 'three' : 'two';
    const texts = cells.length > 2 ? cells : [cells[0], '', cells[1]];
    for (const [i, label] of [this.firstLab, this.middleLab, this.lastLab].entries())
      label.text = String(texts[i] ?? '');
    Util.setIncludeInLayoutVisible(this.icon, !!icon);
    this.icon.source = icon;
    this.bg.visible = this.itemIndex % 2 === 0;
    QualityUtil.SetQualityShowBG(this.qualityBg, quality);
    this.qualityBg.visible = quality > 0;
  }
}

export interface TableView extends TableViewSkin {}

/** A small table with heads, such as what each level gives, or how likely each thing of a pool is. */
export class TableView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(data: TableData): void {
    this.OnResume(data);
  }

  protected override OnResume({ title, heads = [], rows, note = '' }: TableData): void {
    this.commonWin.Title = BaseView.parseName(title);
    Util.setIncludeInLayoutVisible(this.headGroup, heads.length > 0);
    const texts = heads.length > 2 ? heads : [heads[0], '', heads[1]];
    for (const [i, label] of [this.firstLab, this.middleLab, this.lastLab].entries()) label.text = texts[i] ?? '';
    this.list.updateData([...rows], true);
    this.noteLab.text = note;
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
  }
}
