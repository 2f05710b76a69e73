/*
 * Fills the rows of the two war rankings. The ranking panels build the row data and choose the
 * renderer, and a row is drawn again when its data changes. Both kinds show a flag and the credit;
 * only camps also have a score.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { RankItem, type RankItemData } from '../../../ui/popups/cells/RankItem';
import { IslandUtil } from '../IslandUtil';

export interface CampRow extends RankItemData {
  camp: number;
  score: number;
  credit: number;
}

export interface PlayerRow extends RankItemData {
  camp: number;
  credit: number;
}

/**
 * Camp 0 gets an empty image source and no flag is looked up for it.
 */
const flagOf = (camp: number): string => (camp ? IslandUtil.getFlagImgByCamp(camp) : '');

export interface IslandRankItem1 extends IslandRankItem1Skin {}
/** A camp in the ranking. */
export class IslandRankItem1 extends RankItem {
  protected override dataChanged(): void {
    const row = this.data as CampRow | null;
    // Without data the row keeps what it showed before.
    if (!row) return;
    this.showPart('selfBg', !!row.isSelf);
    this.updateRankImg1();
    this.flag1.source = flagOf(row.camp);
    // The name comes from the model by camp id, because the panel leaves `name` empty in camp
    // rows.
    this.serverNameLabel1.text = GameModules.IslandModel.getServerName(row.camp);
    this.labCredit1.text = String(row.credit);
    this.labScore1.text = String(row.score);
  }
}

export interface IslandRankItem2 extends IslandRankItem2Skin {}
/** A player in the ranking. */
export class IslandRankItem2 extends RankItem {
  protected override dataChanged(): void {
    const row = this.data as PlayerRow | null;
    if (!row) return;
    // The base class draws the common part of a player's row; camp and credit are added to it
    // here.
    super.dataChanged();
    this.flag0.source = flagOf(row.camp);
    this.labCredit0.text = String(row.credit);
  }
}
