export { ActivityRankData } from './ActivityRankData';
export { loopEvents } from './feature';
export * from './OrdinaryLoopExchange';
export * from './OrdinaryLoopMain';
