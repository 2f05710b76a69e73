export { FishAttrItem } from './FishAttrItem';
export { FishEquipAttr, FishEquipReplaceInfoItem } from './FishEquipReplaceInfoItem';
export { FishItemRewardPanel } from './FishItemRewardPanel';
export { FishRewardPanel } from './FishRewardPanel';
