export {
  ActivityChallengeRankData,
  ChallengeRankMainView,
  ChallengeRankRewardView,
  ChallengeRankTaskView,
  ChallengeRankView,
} from './ChallengeRankMainView';
export * from './feature';
