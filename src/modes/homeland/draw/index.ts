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
