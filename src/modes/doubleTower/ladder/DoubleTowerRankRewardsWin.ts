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
import { doubleTowerRanks } from './ranks';

export enum DoubleTowerRankRewardsType {
  First = 1,
  Season = 2,
}

const tabs = pagesByType('DoubleTowerRankRewardsType');

/** A rank and its rewards. */
export class DoubleTowerRankFirstRewardsCell extends RankRewardsCell {
  protected readonly ranks = doubleTowerRanks;
}
export class DoubleTowerRankSeasonRewardsCell extends DoubleTowerRankFirstRewardsCell {}

/** Ranks with their rewards, below the player's own rank. */
abstract class RewardsPage extends RankRewardsPage {
  protected readonly ranks = doubleTowerRanks;
  protected readonly cell: typeof DoubleTowerRankFirstRewardsCell = DoubleTowerRankFirstRewardsCell;
  protected readonly events = [MessageDef.DOUBLETOWER_SEASON_REWARD_RECEIVE, MessageDef.DOUBLETOWER_INFO_UPDATE];
}

/** First-time rewards of each rank. */
export class DoubleTowerRankFirstRewardsPanel extends RewardsPage {
  static override NAME = FIRST_REWARDS;

  protected rows(): RankRewards[] {
    const rows = GameModules.Config.DoubleTowerRankRewardsConfig;
    return GameModules.DoubleTowerModel.getRankFirstRewardsData().map((entry) => ({
      ...entry,
      rewards: rows?.[entry.rank]?.rewards ?? [],
    }));
  }
}

/** Season rewards of each rank, highest first. */
export class DoubleTowerRankSeasonRewardsPanel extends RewardsPage {
  static override NAME = SEASON_REWARDS;
  protected override readonly cell = DoubleTowerRankSeasonRewardsCell;

  protected rows = (): RankRewards[] => seasonRewards(GameModules.Config.DoubleTowerSeasonRewardsConfig);
}

tabs.Type(DoubleTowerRankRewardsType.First)(DoubleTowerRankFirstRewardsPanel);
tabs.Type(DoubleTowerRankRewardsType.Season)(DoubleTowerRankSeasonRewardsPanel);

/** Window with the rewards for reaching ranks and for the season. Opens on a tab type or page. */
export class DoubleTowerRankRewardsWin extends TabPopup {
  static Type = tabs.Type;
  static createDataByType = tabs.createDataByType;

  protected override pages(): SystemPage[] {
    const { First, Season } = DoubleTowerRankRewardsType;
    return tabs.pages([{ type: First, red: 'DoubleTowerRankReward' }, { type: Season }]);
  }
}
