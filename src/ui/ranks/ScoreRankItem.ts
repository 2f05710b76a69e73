/*
 * Fills a ranking row with the player's data, the shortened score and an optional icon beside it.
 */
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ScoreRow, shortScore } from './rows';

export interface ScoreRankItem extends ScoreRankItemSkin {}
/** Row of a ranking, with the score. */
export class ScoreRankItem extends ItemRenderer<ScoreRow> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankItemData, score, icon } = this.data;
    this.rankItem.data = rankItemData;
    this.numLabel.text = shortScore(score);
    // A score of 0 still shows the icon; a missing score hides it, since it would stand beside an
    // empty text.
    Util.setIncludeInLayoutVisible(this.scoreIcon, !!icon && score !== undefined);
    if (icon) this.scoreIcon.source = ResDataPath.GetImgByID(icon);
  }
}
