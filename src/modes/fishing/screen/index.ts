export { AutoFishingPanel } from './AutoFishingPanel';
export {
  FishAutumnMainPanel,
  FishSeasonMainPanel,
  FishSpringMainPanel,
  FishSummerMainPanel,
  VortexFishMainPanel,
} from './EventWaters';
export { FishMainPanel } from './FishMainPanel';
export { FishEquipItemIcon, FishIllusEquipItemIcon, FishItemIcon, FishOtherPlayerEquipItemIcon } from './icons';
