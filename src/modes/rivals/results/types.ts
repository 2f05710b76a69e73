import { GameModules } from '../../../core/modules/GameModules';

/** Kinds of rankings. */
export enum RivalRank {
  Camps = 1,
  Players = 2,
  Defenders = 3,
}

/** The selected ranking, shared by all pages of the window. */
export const current = { type: RivalRank.Players };

export function rewardTable() {
  const { Config } = GameModules;
  return {
    [RivalRank.Camps]: Config.CrossRivalCampRankRewardConfig,
    [RivalRank.Players]: Config.CrossRivalScoreRankRewardConfig,
    [RivalRank.Defenders]: Config.CrossRivalDefenseRankRewardConfig,
  }[current.type];
}

/** End of the last fight in ms; 0 without an event. */
export function lastFightEnd(): number {
  const row = GameModules.Config.CrossRivalOpenConfig?.[GameModules.CrossRivalModel.getCrossRivalId()];
  return row ? row.endTime - 86_400_000 + 1000 * row.secondtStageEnd : 0;
}
