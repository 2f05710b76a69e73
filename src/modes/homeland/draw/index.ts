export {
  HomelandClueDetailItem,
  HomelandClueDetailView,
  HomelandClueListItem,
  HomelandClueListView,
  HomelandCluePieceWishView,
  HomelandResonanceItem,
  HomelandResonanceView,
} from './clues';
export {
  HomelandDrawLuckyView,
  HomelandDrawResultView,
  HomelandDrawRewardShow,
  HomelandDrawRewardShowItem,
  HomelandDrawRewardShowItemGroup,
  HomelandDrawView,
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
