export { GameMap } from './GameMap';
export { MapRaid } from './MapRaid';
export { TileMapManager } from './tiles/TileMapManager';
