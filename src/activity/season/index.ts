export { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
export { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
export { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
