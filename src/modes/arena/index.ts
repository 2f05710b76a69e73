export { ArenaChallengeItem, ArenaChallengeView, CrossArenaChallengeView } from './ArenaChallengeView';
export { ArenaLogView, CrossArenaLogView } from './ArenaLogView';
export { ArenaModel, CrossArenaModel } from './ArenaModel';
export { ArenaRankRewardDayPanel, ArenaRankRewardWeekPanel, ArenaRankRewardWin } from './ArenaRankRewardWin';
export { ArenaRankView, CrossArenaRankView } from './ArenaRankView';
export * from './feature';
