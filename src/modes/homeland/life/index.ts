export {
  HomelandStatueRewardItem,
  HomelandStatueRewardView,
  HomelandStatueView,
  HomelandTreeBlessPanel,
} from './blessings';
export { HomelandMessageBoardEdit, HomelandMessageBoardItem, HomelandMessageBoardView } from './board';
export {
  HomelandClickLikePopPanel,
  HomelandRankLikeLogItem,
  HomelandRankLikeLogPanel,
  HomelandRankLikeRankPanel,
  HomelandRankMainView,
  HomelandRankScoreRankPanel,
} from './ranks';
export { HomelandBuildingLvUpView, HomelandBuildingStarUpView } from './results';
export { HomelandSearchItem, HomelandSearchView } from './search';
