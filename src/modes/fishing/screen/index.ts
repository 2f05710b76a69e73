export { AutoFishingPanel } from './AutoFishingPanel';
export { FishMainPanel } from './FishMainPanel';
export { FishEquipItemIcon, FishIllusEquipItemIcon, FishItemIcon, FishOtherPlayerEquipItemIcon } from './icons';
