export { IslandSmallMapBuildingCell } from './IslandSmallMapBuildingCell';
export { IslandSmallMapBuildingInfoCell, IslandSmallMapPanel } from './IslandSmallMapPanel';
export { IslandSmallMapScene } from './IslandSmallMapScene';
export { IslandSmallMapTileCell } from './IslandSmallMapTileCell';
