/*
 * Shows the top ranking of the team fight and, on a second page, the rewards for its positions.
 * The ranking page reads the model's list, draws it at once if one is held, and draws again when
 * the requested update is reported. The rewards come from the config alone.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { RankRewardPage } from '../../../ui/ranks';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { type TopRanking, TopRankPage, TopRankRow } from '../../base/ranks/TopRankPage';
import { teamFightRanks } from '../run/ranks';
import { showTeam } from './TeamFightPlayerInfoPanel';

const RANKING = 30036323; // 妖灵榜
const REWARDS = 30020036; // 奖励

/** Row of the ranking. A tap on the avatar shows the team. */
export class TeamFightTopRankItem extends TopRankRow {
  protected readonly ranks = teamFightRanks;
  protected showPlayer = showTeam;
}

export class TeamFightTopRankPanel extends TopRankPage {
  static override NAME = RANKING;
  protected readonly ranks = teamFightRanks;
  protected readonly row = TeamFightTopRankItem;
  protected showPlayer = showTeam;

  protected override OnOpen(): void {
    // Observes before requesting, so that the answer is not missed. A list held from earlier
    // bridges the wait; an empty one is not drawn.
    this.observe(MessageDef.TEAMFIGHT_UPDATE_TOP_RANK, this.show);
    const { TeamFightModel: model } = GameModules;
    if (model.topRanklist.length) this.show();
    model.updateTopRank();
  }

  protected ranking(): TopRanking {
    const { TeamFightModel: model, ActorModel } = GameModules;
    // The user's order counts only while he has an entry in the ranking; otherwise it is 0.
    // Entries are copied, so raising a negative score, as -5 to 0, leaves the model unchanged.
    return {
      order: model.getPlayerRankData(ActorModel.actorID) ? model.myOrder : 0,
      entries: model.topRanklist.map((entry) => ({ ...entry, score: Math.max(0, entry.score) })),
    };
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
