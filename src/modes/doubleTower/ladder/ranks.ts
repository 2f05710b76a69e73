/*
 * Connects the general rank views with the model and config of the double tower. Both are looked
 * up at each call, so the functions follow later changes of either.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { ScoreRanks } from '../../base/ranks/scoreRanks';

const model = () => GameModules.DoubleTowerModel;
const row = (rank: number | null) => GameModules.Config.DoubleTowerRankConfig?.[rank ?? 0];

/** The ranks of the double tower. Points are only displayed for the highest one. */
export const doubleTowerRanks: ScoreRanks = {
  rankOf: (point) => model().getRankAndStar(point).rank,
  iconOf: (rank) => row(rank)?.icon ?? '',
  nameOf: (rank) => text(row(rank)?.name ?? 0),
  // With a `kingsMinScore` of 100, 130 points are shown as 30.
  shownScore: (point) => point - (GameModules.Config.DoubleTowerRankBaseConfig?.kingsMinScore ?? 0),
  ownScore: () => model().myPoint,
  canClaim: (rank) => model().checkRankRewardUnlock(rank),
  claim: (rank) => model().sendRankReward(rank),
};
