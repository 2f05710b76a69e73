/*
 * Fills a popup with the season's guild standings and a separate row for the player's own guild.
 * Opening it starts in the state 'noself' and requests the ranking; the reply fills the list and,
 * if the own guild is ranked, switches to 'normal' and sets the own row's data. The row cell marks
 * the player's guild by comparing guild ids.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { badgeOf } from '../../ui/popups/cells/RankItem';
import { openWindow } from '../../ui/windows';
import type { RankedGuild } from './messages';

const TITLE = 30020246; // 排行榜
const SEASON_REWARDS = 1;

export interface GuildBattleGuildRankCell extends GuildBattleGuildRankCellSkin {}
/** A guild in the season. A tap on its flag shows more of it. */
export class GuildBattleGuildRankCell extends ItemRenderer<RankedGuild> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handler is added once but reads `data` at the tap, so a reused row asks for the guild it
    // shows now. The stage check drops a reply that arrives after the row was removed.
    this.flagImg.addClickEvent(() =>
      GameModules.AllianceModel.sendGuildDetail(
        this.data.guildId,
        (guild) => this.stage && openWindow('AllianceOtherGuildInfo', guild),
      ),
    );
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rank, icon, name, score, guildId } = this.data;
    this.ownImg.visible = guildId === GameModules.AllianceModel.getGuildId();
    // Rank 3 gets a badge and an empty label, rank 4 no badge and the label '4'. Both are set
    // every time, so nothing remains from a previous row.
    this.rankImg.source = rank <= 3 ? badgeOf(rank) : '';
    this.rankLab.text = rank <= 3 ? '' : String(rank);
    this.flagImg.source = GameModules.AllianceModel.getGuildIconById(icon);
    this.nameLab.text = name;
    this.scoreLab.text = String(score);
  }
}

export interface GuildBattleGuildRankWin extends GuildBattleGuildRankWinSkin {}
/** The guild ranking of the season. */
export class GuildBattleGuildRankWin extends BaseEuiView {
  static override NEEDS_GUILD = true;
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.rewardBtn, () => openWindow('GuildBattleRewardMainWin', SEASON_REWARDS));
  }

  protected override OnOpen(): void {
    const { AllianceModel: model } = GameModules;
    this.emptyGroup.visible = false;
    this.currentState = 'noself';
    model.requestGuildBattleRank(({ dataList, myRank, myScore }) => {
      // The reply may come after the window was closed.
      if (!this.isShow()) return;
      this.list.updateData(dataList);
      this.emptyGroup.visible = !dataList.length;
      const own = model.allianceInfo?.summary;
      // Without a positive rank or a guild summary the window stays in 'noself'.
      if (myRank <= 0 || !own) return;
      this.currentState = 'normal';
      const { id: guildId, name, icon } = own;
      this.selfItem.data = { rank: myRank, score: myScore, name, icon, guildId };
    });
  }
}
