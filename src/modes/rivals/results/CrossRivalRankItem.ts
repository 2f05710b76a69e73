/*
 * Draws one row of a ranking, either for a camp or for a player. Both kinds share the nested rank
 * item and the score; the type then decides whether the camp's picture and name or the player's
 * icon, name and power are visible. The camp index from the event model leads to the picture, the
 * name and the colours.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseColor } from '../../../engine';
import type { RankItemData } from '../../../ui/popups/cells/RankItem';
import { shortScore } from '../../../ui/ranks/rows';
import { CrossRivalCampConfig } from '../camps';
import { bonusOf } from '../entrance/CrossRivalEntranceItem';
import { RivalRank } from './types';

export interface RivalRankRow {
  rankItemData: RankItemData;
  /** -1 for none. */
  score: number;
  type: RivalRank;
  camp: number;
  /** Number of flags of the camp. */
  flag?: number;
}

export interface CrossRivalRankItem extends CrossRivalRankItemSkin {}
/** A player or a camp in a ranking of the event. */
export class CrossRivalRankItem extends ItemRenderer<RivalRankRow> {
  /**
   * A renderer can receive another row later, so visibility is set in both directions instead of
   * just hiding parts.
   */
  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankItemData, score, type, camp, flag } = this.data;
    const event = GameModules.CrossRivalModel;
    const index = event.getCrossRivalCampIndex(camp);
    const picture = event.getImgCampFlag(index);
    const isCamp = type === RivalRank.Camps;
    this.rankItem.data = rankItemData;
    this.numLabel.text = score === -1 ? ' --' : shortScore(score);
    const { playerIcon, playerName, powerCell } = this.rankItem;
    for (const part of [playerIcon, playerName, powerCell]) part.visible = !isCamp;
    this.campGroup.visible = isCamp;
    if (isCamp) this.showCamp(index, picture);
    else {
      // In player rows the place of the job icon shows the picture of the player's camp, scaled to
      // 0.7; without a picture the group is hidden.
      Util.setIncludeInLayoutVisible(playerName.jobGroup, !!picture);
      playerName.arrowImg.visible = false;
      playerName.jobImg.source = picture;
      playerName.jobImg.scaleX = playerName.jobImg.scaleY = 0.7;
    }
    // Compared with undefined because 0 flags is a valid count whose bonus is still shown.
    Util.setIncludeInLayoutVisible(this.rateLabel, flag !== undefined);
    if (flag !== undefined) this.rateLabel.text = bonusOf(flag);
  }

  private showCamp(index: number, picture: string): void {
    this.campImg.source = picture;
    this.campLabel.text = GameModules.CrossRivalModel.getCrossRivalCampName(index);
    const row = CrossRivalCampConfig[index];
    if (!row) return;
    this.campLabel.textColor = parseColor(row.color);
    this.campLabel.strokeColor = parseColor(row.strokeColor);
  }
}
