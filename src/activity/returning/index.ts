export { ActivityBackOldData, ActivityBackOldRewardFindBackData } from './data';
