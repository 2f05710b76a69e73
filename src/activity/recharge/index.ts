export { DailyGift } from './DailyGift';
export { ActivityRechargeTotalData, ActivityRechargeTotalDayData } from './data';
export * from './feature';
export { TotalDayCellItem, TotalDayItem, TotalDayPanel } from './TotalDayPanel';
export { TotalRechargeItem, TotalRechargeLoopItem, TotalRechargePanel } from './TotalRechargePanel';
