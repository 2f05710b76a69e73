export { SceneScroller as IslandSceneScroller } from '../../../battle/map/tiles/SceneScroller';
export { IslandBuildingCell, IslandCampCell } from './IslandBuildingCell';
export { IslandBuildingUI } from './IslandBuildingUI';
export { IslandHeadCell, IslandTeamCell } from './IslandHeadCell';
export { IslandHexTileCell } from './IslandHexTileCell';
export { IslandMapScene } from './IslandMapScene';
