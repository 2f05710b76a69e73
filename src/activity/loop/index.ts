export { ActivityRankData } from './ActivityRankData';
