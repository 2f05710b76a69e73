export { GameMap } from './GameMap';
export { MapRaid } from './MapRaid';
