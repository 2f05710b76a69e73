export { BackOldDailySpecialCell, BackOldDailySpecialPanel } from './BackOldDailySpecialPanel';
export { BackOldEntrancePanel } from './BackOldEntrancePanel';
export { BackOldMainWin } from './BackOldMainWin';
export { BackOldRewardFindBackPanel } from './BackOldRewardFindBackPanel';
export { BackNewConfireTipPanel, BackNewRewardPanel, BackOldConfireTipPanel, BackOldTipPanel } from './choice';
export { ActivityBackOldData, ActivityBackOldRewardFindBackData } from './data';
export { BackOldIconRule, BackOldRewardFindBackIconRule, returning } from './feature';
export { BackOldMutlNumCell, MissedCell } from './MissedCell';
export {
  BackOldPackageView,
  BackOldRewardMutlView,
  BackOldShopView,
  BackOldSignInCell,
  BackOldSignInView,
  BackOldWelfarePanel,
} from './pages';
export { ReturnLanterns } from './ReturnLanterns';
export { BackOldPackageCell, BackOldShopCell } from './shopCells';
