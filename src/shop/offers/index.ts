export { PopupPackageDotItem } from './dots';
export { ElfPathGiftItem, ElfPathGiftView } from './ElfPathGiftView';
export { ActivityViewTabItem, FishLimitPopupPackage } from './FishLimitPopupPackage';
export { FirstRechargeRewardCell, FirstRechargeTabItem } from './first/cells';
export { FirstRechargeMainPanel } from './first/FirstRechargeMainPanel';
export { LimitPackageView } from './LimitPackageView';
