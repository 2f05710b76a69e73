export { CommonRaidModel } from './CommonRaidModel';
export { IdleMapRaid } from './IdleMapRaid';
