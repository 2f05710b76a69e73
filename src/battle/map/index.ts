export { GameMap } from './GameMap';
export { MapRaid } from './MapRaid';
export { SceneScroller } from './tiles/SceneScroller';
export { TileMapManager } from './tiles/TileMapManager';
