export { ActivityBoxDrawData } from './ActivityBoxDrawData';
export { BoxDrawBoxView } from './BoxDrawBoxView';
export {
  BoxDrawChangeInfoItem,
  BoxDrawChangeInfoPanel,
  BoxDrawChangeItem,
  BoxDrawChangeView,
} from './BoxDrawChangeView';
export { BoxDrawMainWin } from './BoxDrawMainWin';
export { BoxDrawRewardView } from './BoxDrawRewardView';
export { BoxDrawShopView } from './BoxDrawShopView';
export { BoxDrawBoxQualityItem, BoxDrawBoxSlotItem } from './cells';
export { BoxDrawIconRule, boxes } from './feature';
export {
  BoxDrawPackage,
  BoxDrawRewardShow,
  BoxDrawStageRewardsItem,
  BoxDrawStageRewardsView,
  BoxDrawTaskView,
} from './windows';
