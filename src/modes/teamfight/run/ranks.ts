/*
 * Answers the questions of ScoreRanks from the model and the score table, both looked up at call
 * time, not at import.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { ScoreRanks } from '../../base/ranks/scoreRanks';

const model = () => GameModules.TeamFightModel;
/**
 * A null rank looks up row 0.
 */
const row = (rank: number | null) => GameModules.Config.TeamFightScoreConfig?.[rank ?? 0];

export const teamFightRanks: ScoreRanks = {
  rankOf: (score) => model().parseRankByScore(score),
  iconOf: (rank) => row(rank)?.icon ?? '',
  nameOf: (rank) => text(row(rank)?.name ?? 0),
  shownScore: (score) => score,
  ownScore: () => model().myPoint,
  canClaim: (rank) => model().checkRankRewardUnlock(rank),
  claim: (rank) => model().sendRankReward(rank),
};
