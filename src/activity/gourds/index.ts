export { ActivityFuluData } from './ActivityFuluData';
export { FuluField } from './FuluField';
export { FuluItem } from './FuluItem';
export { FuluChoiceItem, FuluMainPanel } from './FuluMainPanel';
export { FuluActivityIconRule, gourds } from './feature';
export {
  FuluGiftPanel,
  FuluPropItem,
  FuluPropPanel,
  FuluShopPanel,
  FuluTaskPanel,
  SysHelpContentFulu,
  SysHelpFuluItem,
} from './windows';
