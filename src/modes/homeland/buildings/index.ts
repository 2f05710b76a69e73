export { HomelandBuildingDetailItem, HomelandBuildingDetailView } from './HomelandBuildingDetailView';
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
} from './lists';
