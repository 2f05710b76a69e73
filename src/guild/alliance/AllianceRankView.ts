/*
 * Shows the ranking of guilds, with the first three on separate places and the player's own guild
 * in a row of its own. OnOpen first draws a state without ranks, then requests the ranking, and
 * the reply fills the places, the list and the own rank. Own data comes from the model, and only
 * its rank from the reply. A tap on a cell requests that guild's details and opens them in
 * AllianceOtherGuildInfo.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type RankShowItem, RankShowType } from '../../ui/people/RankShowItem';
import type { RankItemData } from '../../ui/popups/cells/RankItem';
import { openWindow } from '../../ui/windows';

const TITLE = 30030787; // 仙盟排行
const LEVEL = 30020021; // {0}级
/** Rank not received yet. */
const UNKNOWN = -1;

export interface AllianceRankRow {
  rankItemData: RankItemData;
  lv: number;
  guildId: number;
}

export interface AllianceRankCell extends AllianceRankCellSkin {}
/** A guild in the ranking. A tap shows more of it. */
export class AllianceRankCell extends ItemRenderer<AllianceRankRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The guild id is read at the tap. The details arrive later, and if the cell has left the
    // stage by then, no window opens.
    this.addClickEvent(() =>
      GameModules.AllianceModel.sendGuildDetail(
        this.data.guildId,
        (guild) => this.stage && openWindow('AllianceOtherGuildInfo', guild),
      ),
    );
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    this.rankItem.data = this.data.rankItemData;
    this.levelLab.text = text(LEVEL, CommonUtils.overLength(this.data.lv));
  }
}

export interface AllianceRankView extends AllianceRankViewSkin {}
/** Ranking of the world's guilds by power. */
export class AllianceRankView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(): void {
    const { AllianceModel: model } = GameModules;
    const places = [this.first, this.second, this.third] as RankShowItem[];
    for (const [i, place] of places.entries()) place.setRank(i + 1, RankShowType.Alliance);
    // The own guild is already known, so its row appears at once and gets its rank with the reply.
    this.showOwn(UNKNOWN);
    this.emptyGroup.visible = false;
    model.sendGuildRank(({ ranklist, rank }) => {
      // The reply can arrive after the window was closed, and is then ignored.
      if (!this.isShow()) return;
      // One pass fills both displays. Index 0 becomes rank 1 and also fills the first place; from
      // index 3 on there is no place, so `?.` skips the call and only the row is made.
      const rows = ranklist.map(({ id, name, icon, level, totalPower: power }, i): AllianceRankRow => {
        const flag = model.getGuildIconById(icon);
        places[i]?.setAlliance(name, power, flag, level);
        return { rankItemData: { name, power, isSelf: false, rank: i + 1, flag }, lv: level, guildId: id };
      });
      this.list.updateData(rows);
      this.emptyGroup.visible = !rows.length;
      this.showOwn(rank);
    });
  }

  private showOwn(rank: number): void {
    const { AllianceModel: model } = GameModules;
    const guild = model.allianceInfo?.summary;
    // A player without a guild has no row, and it takes no space in the layout.
    Util.setIncludeInLayoutVisible(this.selfItem, !!guild);
    if (!guild) return;
    const { id, name, icon, level, totalPower: power } = guild;
    const rankItemData = { name, power, isSelf: true, rank, flag: model.getGuildIconById(icon) };
    this.selfItem.data = { rankItemData, lv: level, guildId: id };
  }
}
