export {
  HomelandBondReward,
  HomelandResonanceBuildingIcon,
  HomelandResonanceItem,
  HomelandResonanceView,
} from './bonds';
export {
  HomelandBuildingAttrItem,
  HomelandBuildingDetailItem,
  HomelandBuildingDetailRsnItem,
  HomelandBuildingDetailTipsItem,
  HomelandBuildingDetailTipsPanel,
  HomelandPlaceTag,
} from './details';
export { HomelandBuildingDetailView } from './HomelandBuildingDetailView';
export { HomelandBuildingListItem, HomelandStar } from './HomelandBuildingListItem';
export {
  HomelandLevelDescItem,
  HomelandLevelScuessPanel,
  HomelandLevelUpPanel,
  HomelandNewAreaPanel,
} from './HomelandLevelUpPanel';
export {
  HomelandBuildingListFunctionItem,
  HomelandBuildingListFunctionPanel,
  HomelandBuildingListMainView,
  HomelandBuildingListNormalPanel,
  HomelandBuildingListNormalTabItem,
} from './lists';
export {
  HomelandBuildingLvUpView,
  HomelandBuildingStarUpAttr,
  HomelandBuildingStarUpItem,
  HomelandBuildingStarUpView,
} from './results';
export {
  HomelandLevelAttr,
  HomelandLevelInfo2Item,
  HomelandLevelInfoDescItem,
  HomelandLevelInfoItem,
  HomelandLevelLoopCell,
  HomelandLevelScuessCell,
} from './road';
