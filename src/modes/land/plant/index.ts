export { LandCropHead } from './LandCropHead';
export { LandCuriosRewardPanel } from './LandCuriosRewardPanel';
export { LandPlantSelectItemIcon } from './LandPlantSelectItemIcon';
export { LandPlantSelectPanel } from './LandPlantSelectPanel';
export { LandSpeedUpPanel } from './LandSpeedUpPanel';
