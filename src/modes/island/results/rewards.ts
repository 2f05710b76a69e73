import { type Rows, records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { RankRewardRow } from '../../../ui/people/RankRewardItem';
import { RankRewardPage } from '../../../ui/ranks';

/** Round → reward group. Rounds 1 and 2 have the same rewards. */
const GROUPS: Readonly<Record<number, number>> = { 1: 1, 2: 1, 3: 2 };

/** The rewards of the current round and floor. */
function current<Row>(table: Rows<Rows<Rows<Row>>> | undefined): Row[] {
  const { round, floor } = GameModules.IslandModel;
  return records<Row>(table?.[GROUPS[round]]?.[floor]);
}

/** Rewards of the camps by rank. */
export class IslandRankRewardPanel1 extends RankRewardPage {
  protected override rows = (): RankRewardRow[] =>
    current(GameModules.Config.IslandCampRewardConfig).map(({ rank, reward }) => ({
      from: rank,
      text: String(rank),
      rewardList: reward,
    }));
}

/** Rewards of the players by rank. */
export class IslandRankRewardPanel2 extends RankRewardPage {
  protected override rows = (): RankRewardRow[] =>
    current(GameModules.Config.IslandContributeRewardConfig).map(({ rankRange, rankRangeShow, reward }) => ({
      from: rankRange,
      text: rankRangeShow,
      rewardList: reward,
    }));
}
