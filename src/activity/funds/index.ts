export { ActivityFundData } from './ActivityFundData';
export { ActivityWeekFundData } from './ActivityWeekFundData';
export * from './feature';
export { FundBuyWin, SuperGiftFundPanel, SuperGiftFundTab } from './SuperGiftFundPanel';
export { WeekFundDayItem, WeekFundMainView, WeekFundMarkItem } from './WeekFundMainView';
