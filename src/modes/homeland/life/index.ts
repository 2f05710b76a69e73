export {
  HomelandStatueRewardItem,
  HomelandStatueRewardView,
  HomelandStatueView,
  HomelandTreeBlessPanel,
} from './blessings';
export { HomelandMessageBoardBlockItem, HomelandMessageBoardBlockView } from './blocked';
export { HomelandMessageBoardEdit, HomelandMessageBoardItem, HomelandMessageBoardView } from './board';
export {
  HomelandClickLikePopPanel,
  HomelandRankLikeLogItem,
  HomelandRankLikeLogPanel,
  HomelandRankLikeRankPanel,
  HomelandRankMainView,
  HomelandRankScoreRankPanel,
} from './ranks';
export { HomelandSearchItem, HomelandSearchView } from './search';
