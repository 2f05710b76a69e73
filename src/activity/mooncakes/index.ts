export { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
export {
  MooncakeMakeFormulaItem,
  MooncakeMakeLogItem,
  MooncakeMakeMainItem,
  MooncakeMakingItem,
  MooncakeMakingMaterialItem,
  MooncakeMakingSelectItem,
} from './cells';
export * from './feature';
export { MooncakeMakeMainPanel } from './MooncakeMakeMainPanel';
export { MooncakeMakingPanel } from './MooncakeMakingPanel';
export * from './pass';
export * from './windows';
