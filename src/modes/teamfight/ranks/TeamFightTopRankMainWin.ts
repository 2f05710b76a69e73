import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { RankShowItem } from '../../../ui/people/RankShowItem';
import { RankRewardPage } from '../../../ui/ranks';
import { type ScoreRow, shortScore } from '../../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { TeamFightRankIcon } from '../run/cells';
import { showTeam } from './TeamFightPlayerInfoPanel';

const [RANKING, REWARDS] = [30036323, 30020036];
const PODIUM = 3;

export interface TeamFightTopRankItem extends TeamFightTopRankItemSkin {}
/** Row of the ranking with the rank badge. A tap on the avatar shows the team. */
export class TeamFightTopRankItem extends ItemRenderer<ScoreRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rankItem.playerIcon.addClickEvent(() => showTeam(this.data?.rankItemData.playerIconData?.playerId));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { score, rankItemData } = this.data;
    this.rankItem.data = rankItemData;
    this.numLabel.text = shortScore(score);
    this.rankIcon.data = {
      rank: GameModules.TeamFightModel.parseRankByScore(Number(score ?? 0)),
      order: rankItemData.rank,
    };
  }
}

export interface TeamFightTopRankPanel extends TeamFightTopRankPanelSkin {}
export class TeamFightTopRankPanel extends BaseView {
  static override NAME = RANKING;
  /** Badge on the player's own row below the list. */
  private readonly badge = new TeamFightRankIcon();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.board.list.itemRenderer = TeamFightTopRankItem;
    Object.assign(this.badge, { scaleX: 0.56, scaleY: 0.56, right: 92, verticalCenter: 0 });
    this.board.selfItem.addChild(this.badge);
    for (const place of [this.board.first, this.board.second, this.board.third] as RankShowItem[])
      this._AddClick(place, () => showTeam(place.getItemDbid));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.TEAMFIGHT_UPDATE_TOP_RANK, this.show);
    this.show();
    GameModules.TeamFightModel.updateTopRank();
  }

  private show(): void {
    const { TeamFightModel: model } = GameModules;
    const { topRanklist, myOrder, myPoint } = model;
    const ranklist = topRanklist.map((entry) => ({ ...entry, score: Math.max(0, entry.score) }));
    const rank = model.getPlayerRankData(GameModules.ActorModel.actorID) ? myOrder : 0;
    // Tapping the podium shows the team fight profile, not the general one, because players can be from other servers.
    const toplist = ranklist.slice(0, PODIUM).map(({ show, ...entry }) => ({ ...entry, ...show, serverId: 0 }));
    this.board.show({ rank, ranklist, toplist }, {}, Math.max(0, myPoint));
    this.badge.data = { rank: model.parseRankByScore(myPoint), order: rank };
  }
}

/** Rewards for ranking positions at the end of the season. */
export class TeamFightTopRankRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  protected override rows = () =>
    records(GameModules.Config.TeamFightRankConfig).map(({ rankRange, reward, rankRangeShow }) => ({
      from: rankRange,
      text: rankRangeShow,
      rewardList: reward,
    }));
}

/** Ranking and its rewards. */
export class TeamFightTopRankMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: TeamFightTopRankPanel }, { page: TeamFightTopRankRewardPanel }];
  }
}
