export { LandBuildLvupAttrItem, LandBuildLvupPanel } from './LandBuildLvupPanel';
export { LandPrivilegeFilterItem, LandPrivilegePanel } from './LandPrivilegePanel';
export { LandShopGroupItem, LandShopItem, LandShopPanel } from './LandShopPanel';
