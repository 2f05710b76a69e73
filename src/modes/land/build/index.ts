export { LandBuildLvupAttrItem, LandBuildLvupPanel } from './LandBuildLvupPanel';
export { LandPrivilegeFilterItem, LandPrivilegePanel } from './LandPrivilegePanel';
export { LandShopItem, LandShopPanel } from './LandShopPanel';
