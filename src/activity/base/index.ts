export { ActivityModel } from './ActivityModel';
export { ActivityPrivilegeData } from './ActivityPrivilegeData';
export { BaseActivityData } from './BaseActivityData';
export { ExchangeTile } from './ExchangeTile';
export { Falling } from './Falling';
export { PoolRow, PoolsView } from './PoolsView';
export * from './passes';
export { lightRounds, runLight } from './runLight';
export * from './signIn';
