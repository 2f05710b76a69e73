/*
 * Builds the windows for rank rewards by passing the team fight's data to a shared factory and
 * giving each part of the result its own export name.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { rankRewardWindows } from '../../base/ranks/rankRewardWindows';
import { teamFightRanks } from '../run/ranks';

const rewards = rankRewardWindows({
  types: 'TeamFightRankRewardsType',
  ranks: teamFightRanks,
  events: [MessageDef.TEAMFIGHT_SEASON_REWARD_RECEIVE, MessageDef.TEAMFIGHT_INFO_UPDATE],
  red: 'TeamFightRankReward',
  // Adds to each entry the first rewards of its rank from the config; a rank without a row gets an
  // empty list.
  first() {
    const rows = GameModules.Config.TeamFightScoreConfig;
    const ranks = GameModules.TeamFightModel.getRankFirstRewardsData();
    return ranks.map((entry) => ({ ...entry, rewards: rows?.[entry.rank]?.firstRewards ?? [] }));
  },
  season: () => GameModules.Config.TeamFightScoreConfig,
});

export const TeamFightRankRewardsWin = rewards.Win;
export const TeamFightRankFirstRewardsPanel = rewards.First;
export const TeamFightRankSeasonRewardsPanel = rewards.Season;
export const TeamFightRankRewardsPage = rewards.Page;
export const TeamFightRankRewardsCell = rewards.Cell;
