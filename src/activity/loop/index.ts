export { ActivityRankData } from './ActivityRankData';
export * from './feature';
export * from './OrdinaryLoopExchange';
export * from './OrdinaryLoopMain';
