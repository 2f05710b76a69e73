export { IslandGuideModel } from './IslandGuideModel';
