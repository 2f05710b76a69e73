export { CommonRaidModel } from './CommonRaidModel';
export { GameMap } from './GameMap';
export { IdleMapRaid, MapRaid } from './IdleMapRaid';
