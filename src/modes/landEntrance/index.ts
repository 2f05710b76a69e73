export { FarmIconRule, landEntrance } from './feature';
export { LandEntranceItem } from './LandEntranceItem';
export { LandEntrancePanel } from './LandEntrancePanel';
export { LandEntrancePetSoul } from './LandEntrancePetSoul';
