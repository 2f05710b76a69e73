export {
  ActivityMultiGiftData,
  ActivitySelectionPackageData,
  ActivitySpecialOfferPackageData,
  ActivityWelfarePackageData,
} from './data';
