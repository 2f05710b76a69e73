export { LandBlockCropsItem } from './LandBlockCropsItem';
export { LandBlockItem, LandBlockItem2 } from './LandBlockItem';
export { LandCookItem } from './LandCookItem';
export { LandMainBuildItem } from './LandMainBuildItem';
export { LandMainPanel } from './LandMainPanel';
export { LandSeedResultEff } from './LandSeedResultEff';
