export { ActivityNewYearData } from './ActivityNewYearData';
export { ActivityNewYearMonsterData } from './ActivityNewYearMonsterData';
export { NewYearIconRule, newYear } from './feature';
export {
  NewYearDrawRewardShowPanel,
  NewYearSpDrawPanel,
  NewYearSpDrawPreviewPanel,
  NewYearSpDrawRewardItem,
} from './great';
export { NewYearDailyTaskPanel } from './NewYearDailyTaskPanel';
export { NewYearDrawPanel, NewYearDrawRewardItem } from './NewYearDrawPanel';
export { NewYearDriveAwayPanel } from './NewYearDriveAwayPanel';
export { NewYearMainPanel, NewYeayMainEntranceItem } from './NewYearMainPanel';
export { NewYearRankMainWin, NewYearRankPanel, NewYearRewardPanel } from './NewYearRankMainWin';
export { NewYearExchangeShopPanel, NewYearPackagePanel } from './shops';
