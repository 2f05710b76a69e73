import { ResDataPath } from '../../core/resources/ResDataPath';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ScoreRow } from './rows';

export interface ScoreRankItem extends ScoreRankItemSkin {}
/** A line of a ranking with what counts there. */
export class ScoreRankItem extends ItemRenderer<ScoreRow> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankItemData, score, icon } = this.data;
    this.rankItem.data = rankItemData;
    this.numLabel.text = typeof score === 'number' ? CommonUtils.overLength(score) : (score ?? '');
    Util.setIncludeInLayoutVisible(this.scoreIcon, !!icon && score !== undefined);
    if (icon) this.scoreIcon.source = ResDataPath.GetImgByID(icon);
  }
}
