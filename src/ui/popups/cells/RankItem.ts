/*
 * Fills one row of a ranking: place, player, flag, power and the mark for the player's own row.
 * The data's rankType selects how the place is drawn, and both ways end in showPlace, which
 * switches between a picture and a number. The cross-server row differs only in the icon component
 * that it supplies through head.
 */
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { PlayerIconDetailCross } from '../../people/PlayerIcon';

export interface RankItemData {
  /** 1 shows medals for the first ranks. */
  rankType?: number;
  rank: number;
  flag?: string;
  job?: number;
  name: string;
  power: number;
  isSelf?: boolean;
  playerIconData?: {
    title?: number;
    lv?: number;
    avatar?: number;
    avatarurl?: string;
    frame?: number;
    playerId?: string;
  };
  serverId?: number;
}

/** Picture of the medal for a rank. */
export const medalOf = (place: number): string =>
  ['', 'phb_bm_guanjun', 'phb_bm_yajun'][place] || `phb_bm_${place}qiang`;

export const badgeOf = (place: number): string => `ui_ptjj_bm_d${place}`;

export interface RankItem extends RankItemSkin {}

/** Row of a ranking. */
export class RankItem extends ItemRenderer<RankItemData> {
  protected override dataChanged(): void {
    const { data } = this;
    // Without data the row keeps its last content.
    if (!data) return;
    if (data.rankType === 1) this.updateRankImg2();
    else this.updateRankImg1();
    this.updatePlayerData();
    this.showPart('flag', !!data.flag);
    if (data.flag) this.flag.source = data.flag;
    this.playerName.data = { job: data.job, nameStr: data.name };
    this.powerCell.setValue(data.power);
    this.showPart('selfBg', !!data.isSelf);
  }

  updateRankImg1(): void {
    const { rank } = this.data;
    // Ranks 1 to 3 get a badge, such as ui_ptjj_bm_d3 for 3. Rank 4 shows the number 4, and rank 0
    // shows "--".
    this.showPlace(rank > 0 && rank <= 3 ? 'numImg' : undefined, badgeOf(rank));
  }

  updateRankImg2(): void {
    const { rank } = this.data;
    // Every positive rank gets a picture here, so the label appears only for 0 or less.
    this.showPlace(rank > 0 ? 'rankImg' : undefined, medalOf(rank));
  }

  private showPlace(image: 'numImg' | 'rankImg' | undefined, picture: string): void {
    const { orderLabel, data } = this;
    // Goes through both pictures each time, so that a row reused for another rank or rankType
    // drops the earlier one.
    for (const id of ['numImg', 'rankImg'] as const) this.showPart(id, id === image);
    orderLabel.visible = !image;
    orderLabel.text = data.rank > 0 ? String(data.rank) : '--';
    if (image) this[image].source = picture;
  }

  updatePlayerData(): void {
    const { playerIconData, serverId = 0 } = this.data;
    this.head.visible = !!playerIconData;
    const { title = 0 } = playerIconData ?? {};
    // A row without a title leaves titleItem alone if the part does not exist. If it exists, it is
    // still updated, which removes the title of the previous player.
    if (title || this.hasPart('titleItem')) {
      Util.setIncludeInLayoutVisible(this.titleItem, !!title);
      this.titleItem.data = title;
    }
    if (!playerIconData) return;
    // The title is set to 0 because the row shows it in titleItem. serverId comes after the
    // spread, so the row's value wins over one in the icon data.
    this.head.data = { ...playerIconData, title: 0, serverId };
  }

  protected get head(): ItemRenderer {
    // updatePlayerData reaches the icon only through this getter, so a subclass can swap the
    // component by overriding it.
    return this.playerIcon;
  }
}

/** Row of a cross-server ranking. */
export class RankItemCross extends RankItem {
  protected override get head(): PlayerIconDetailCross {
    return this.playerIcon2;
  }
}
