export { ActivityPlantRewardData } from './ActivityPlantRewardData';
export { garden, PlantRewardIconRule } from './feature';
export { PlantRewardActivityLandBlock } from './PlantRewardActivityLandBlock';
export { PlantRewardActivityPanel } from './PlantRewardActivityPanel';
export {
  PlantRewardActivityLandBlockPreviewItem,
  PlantRewardActivityLandBlockPreviewPanel,
  PlantRewardActivityTaskPanel,
} from './windows';
