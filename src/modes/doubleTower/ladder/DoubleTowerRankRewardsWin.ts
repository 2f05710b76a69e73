/*
 * Builds the windows for first-time and seasonal rank rewards from one shared factory. The mode
 * supplies only its rank rules, its data sources, the events and the red-dot key; the exports
 * below give the factory's classes the names of this mode.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { rankRewardWindows } from '../../base/ranks/rankRewardWindows';
import { doubleTowerRanks } from './ranks';

const rewards = rankRewardWindows({
  types: 'DoubleTowerRankRewardsType',
  ranks: doubleTowerRanks,
  events: [MessageDef.DOUBLETOWER_SEASON_REWARD_RECEIVE, MessageDef.DOUBLETOWER_INFO_UPDATE],
  red: 'DoubleTowerRankReward',
  // Joins each rank's state from the model with its rewards from the configuration. A rank without
  // a row gets an empty list, so that the cell has something to iterate.
  first() {
    const rows = GameModules.Config.DoubleTowerRankRewardsConfig;
    const ranks = GameModules.DoubleTowerModel.getRankFirstRewardsData();
    return ranks.map((entry) => ({ ...entry, rewards: rows?.[entry.rank]?.rewards ?? [] }));
  },
  season: () => GameModules.Config.DoubleTowerSeasonRewardsConfig,
});

export const DoubleTowerRankRewardsWin = rewards.Win;
export const DoubleTowerRankFirstRewardsPanel = rewards.First;
export const DoubleTowerRankSeasonRewardsPanel = rewards.Season;
export const DoubleTowerRankFirstRewardsCell = rewards.Cell;
/**
 * A subclass instead of an alias, so the two cell names stand for different classes although they
 * share all behaviour.
 */
export class DoubleTowerRankSeasonRewardsCell extends rewards.Cell {}
