import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { pagesByType, type SystemPage, TabPopup } from '../../../ui/window';
import {
  FIRST_REWARDS,
  type RankRewards,
  RankRewardsCell,
  RankRewardsPage,
  SEASON_REWARDS,
  seasonRewards,
} from '../../base/ranks/RankRewardsPage';
import { teamFightRanks } from '../run/ranks';

export enum TeamFightRankRewardsType {
  First = 1,
  Season = 2,
}

const tabs = pagesByType('TeamFightRankRewardsType');

/** A rank and its rewards. */
export class TeamFightRankRewardsCell extends RankRewardsCell {
  protected readonly ranks = teamFightRanks;
}

/** Ranks with their rewards, below the player's own rank. */
export abstract class TeamFightRankRewardsPage extends RankRewardsPage {
  protected readonly ranks = teamFightRanks;
  protected readonly cell = TeamFightRankRewardsCell;
  protected readonly events = [MessageDef.TEAMFIGHT_SEASON_REWARD_RECEIVE, MessageDef.TEAMFIGHT_INFO_UPDATE];
}

/** First-time rewards of each rank. */
export class TeamFightRankFirstRewardsPanel extends TeamFightRankRewardsPage {
  static override NAME = FIRST_REWARDS;

  protected rows(): RankRewards[] {
    const rows = GameModules.Config.TeamFightScoreConfig;
    return GameModules.TeamFightModel.getRankFirstRewardsData().map((entry) => ({
      ...entry,
      rewards: rows?.[entry.rank]?.firstRewards ?? [],
    }));
  }
}

/** Season rewards of each rank, highest first. */
export class TeamFightRankSeasonRewardsPanel extends TeamFightRankRewardsPage {
  static override NAME = SEASON_REWARDS;

  protected rows = (): RankRewards[] => seasonRewards(GameModules.Config.TeamFightScoreConfig);
}

tabs.Type(TeamFightRankRewardsType.First)(TeamFightRankFirstRewardsPanel);
tabs.Type(TeamFightRankRewardsType.Season)(TeamFightRankSeasonRewardsPanel);

/** Rewards of ranks: first-time and at the end of the season. Opens on a tab type or page. */
export class TeamFightRankRewardsWin extends TabPopup {
  static Type = tabs.Type;
  static createDataByType = tabs.createDataByType;

  protected override pages(): SystemPage[] {
    const { First, Season } = TeamFightRankRewardsType;
    return tabs.pages([{ type: First, red: 'TeamFightRankReward' }, { type: Season }]);
  }
}
