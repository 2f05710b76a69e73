export { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
export { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
export { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
export { SeasonalDrawBubbleItem } from './bubbles';
export {
  SeasonalDrawChanceItem,
  SeasonalDrawChanceItmeIcon,
  SeasonalDrawChanceNormalPanel,
  SeasonalDrawChanceTurntablePanel,
  SeasonalDrawChanceView,
} from './chances';
export { SeasonalActivitiesIconRule, season } from './feature';
export { SeasonalDailyTaskPanel, SeasonalDrawLogItem, SeasonalDrawLogsPanel, SeasonalPackagePanel } from './lists';
export { SeasonalActivitiesCell, SeasonalActivitiesMainWin } from './SeasonalActivitiesMainWin';
export { SeasonalDrawFragmentLayer } from './SeasonalDrawFragmentLayer';
export {
  SeasonalExchangeShopGroupItem,
  SeasonalExchangeShopItem,
  SeasonalExchangeShopPanel,
} from './SeasonalExchangeShopPanel';
export { SeasonalLuckDrawPanel } from './SeasonalLuckDrawPanel';
export { SeasonalTurntablePanel, SeasonalTurntableRateCell } from './SeasonalTurntablePanel';
export { SeasonalTurntableRewardsItem, SeasonalTurntableRewardsPanel } from './SeasonalTurntableRewardsPanel';
export { SeasonalWeekReward, SeasonalWeekRewardCell } from './SeasonalWeekReward';
