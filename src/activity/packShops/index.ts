export {
  ActivityMultiGiftData,
  ActivitySelectionPackageData,
  ActivitySpecialOfferPackageData,
  ActivityWelfarePackageData,
} from './data';
export * from './feature';
export { MultiGiftMainView, MultiGiftMainViewItem } from './MultiGiftMainView';
export { SelectionPackageItem, SelectionPackageView } from './SelectionPackageView';
export { SpecialOfferPackageCell, SpecialOfferPackagePanel } from './SpecialOfferPackagePanel';
export { WelfarePackageCell, WelfarePackagePanel } from './WelfarePackagePanel';
