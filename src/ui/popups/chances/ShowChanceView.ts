import { GameConst } from '../../../core/constants/GameConst';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import { ArrayCollection } from '../../../engine';
import { qualityGround, qualityName } from './quality';

/** What a table of chances tells apart. */
export enum ShowChanceType {
  Quality = 1,
}

/** Chances are given in ten-thousandths. */
export interface ChanceRow {
  id: number;
  value: number;
}

export interface DoubleChanceRow {
  quality: number;
  value1: number;
  value2: number;
  icon?: string;
}

export interface ShowChanceView extends ShowChanceViewSkin {}

/** How likely each quality of a draw is. */
export class ShowChanceView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  protected override OnOpen(kind: ShowChanceType, rows: readonly ChanceRow[], title = ''): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = title || Util.ConvertLanguageToText(30032318);
    if (kind === ShowChanceType.Quality) this.list.dataProvider = new ArrayCollection([...rows]);
  }
}

export interface ShowChanceQualityItem extends ShowChanceQualityItemSkin {}
export class ShowChanceQualityItem extends ItemRenderer<ChanceRow> {
  protected override dataChanged(): void {
    const { id, value } = this.data;
    this.ground.fillColor = qualityGround(id);
    this.nameLabel.text = `${qualityName(id)}:`;
    this.valueLabel.text = `${(value / 100).toFixed(2)}%`;
  }
}
