export { HomelandDrawView } from './board';
export { HomelandDrawRewardShowGroup, HomelandDrawRewardShowItem, HomelandDrawRewardShowItemGroup } from './cards';
export {
  HomelandClueDetailAttrItem,
  HomelandClueDetailItem,
  HomelandClueDetailView,
  HomelandClueListItem,
  HomelandClueListView,
  HomelandCluePieceWishItem,
  HomelandCluePieceWishView,
} from './clues';
export {
  HomelandDrawLuckyView,
  HomelandDrawResultView,
  HomelandDrawRewardShow,
  HomelandRaffleView,
} from './drawing';
export {
  HomelandExchangeApplyView,
  HomelandExchangeChooseItem,
  HomelandExchangeChooseView,
  HomelandExchangeConfirmView,
  HomelandExchangeLogItem,
  HomelandExchangeLogPanel,
  HomelandExchangeMainView,
  HomelandExchangeReleaseItem,
  HomelandExchangeReleasePanel,
  HomelandExchangeTipsView,
} from './exchange';
