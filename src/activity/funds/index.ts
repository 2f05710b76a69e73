export { ActivityFundData } from './ActivityFundData';
export { ActivityWeekFundData } from './ActivityWeekFundData';
