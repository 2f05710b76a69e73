export {
  ActivityChallengeRankData,
  ChallengeRankMainView,
  ChallengeRankRewardView,
  ChallengeRankTaskView,
  ChallengeRankView,
} from './ChallengeRankMainView';
export { challenge } from './feature';
