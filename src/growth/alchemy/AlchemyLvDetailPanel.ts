/*
 * Fills a list with the rows of `levels` and scrolls it close to the player's own level.
 * `AlchemyLvDetailItem` draws one such row and asks `AlchemyModel` for the level again to mark the
 * current one.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { percent } from '../../ui/values/percent';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { levels, type RoleRow } from './rules';

const TITLE = 30032406; // 丹道等级

export interface AlchemyLvDetailPanel extends AlchemyLvDetailPanelSkin {}
/** Table of all alchemy levels with their benefits. */
export class AlchemyLvDetailPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    // The same rows give the scroll position below: the player's row at index 4 scrolls to 3,
    // while index 0 or no match (-1) ends at 0.
    const rows = levels(GameModules.Config);
    this.list.updateData([...rows]);
    // Scroll to one level below the player's own.
    this.list.moveToIndex(Math.max(0, rows.findIndex(({ id }) => id === GameModules.AlchemyModel.getLv()) - 1));
  }
}

export interface AlchemyLvDetailItem extends AlchemyLvDetailItemSkin {}
export class AlchemyLvDetailItem extends ItemRenderer<RoleRow> {
  protected override dataChanged(): void {
    const { id, name, stageName, addSucceed, qualityRates } = this.data;
    // Whole-number keys come out in ascending order, so the last entry is the highest quality:
    // `{2: 500, 3: 100}` gives `['3', 100]`. The key is a string, hence `Number` below. An empty
    // object shows quality 1 with rate 0.
    const [quality, rate] = Object.entries(qualityRates).at(-1) ?? [1, 0];
    this.currentState = id === GameModules.AlchemyModel.getLv() ? 'current' : 'normal';
    this.nameLab.text = text(name);
    this.stageLab.text = text(stageName);
    this.rateLab.text = `+${percent(addSucceed, 0, Math.floor)}`;
    this.qualityLab.text = QualityUtil.getEquipQualityName(Number(quality));
    QualityUtil.setLabelQualityStyle(this.qualityLab, Number(quality));
    this.valueLab.text = `+${percent(rate, 0, Math.floor)}`;
  }
}
