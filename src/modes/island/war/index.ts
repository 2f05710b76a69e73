export { IslandModel } from './IslandModel';
export { IslandSceneModel } from './IslandSceneModel';
