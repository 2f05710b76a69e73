export { PopupPackageDotItem } from './dots';
export { ElfPathGiftItem, ElfPathGiftView } from './ElfPathGiftView';
export { ActivityViewTabItem, FishLimitPopupPackage } from './FishLimitPopupPackage';
export { ChainPackageIconRule, FishLimitPopupPackageOnLeftIconRule, offers } from './feature';
export { FirstRechargeRewardCell, FirstRechargeTabItem } from './first/cells';
export * from './first/entries';
export { FirstRechargeMainPanel } from './first/FirstRechargeMainPanel';
export { LimitPackageView } from './LimitPackageView';
export * from './packEntries';
