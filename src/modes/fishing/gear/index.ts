export {
  FishChangeBaitCell,
  FishChangeBaitPanel,
  FishChangeBaitTab,
  FishChangeTopBaitCell,
} from './FishChangeBaitPanel';
export { FishRaftPanel } from './FishRaftPanel';
export { FishRodMainWin } from './FishRodMainWin';
export { FishRodPanel } from './FishRodPanel';
export { FishRodWashAttrItem, FishRodWashPanel } from './FishRodWashPanel';
export { FishWashAutoPanel } from './FishWashAutoPanel';
export { FishWashAutoSettingModel } from './FishWashAutoSettingModel';
export { GearPage } from './GearPage';
