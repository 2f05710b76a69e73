export { DailySpecialCell, DailySpecialPanel } from './DailySpecialPanel';
export { ActivityDailySpecialData, ActivityMysteriousGiftData, ActivityOptionalGiftPack } from './data';
export * from './feature';
export { MysteriousGiftCell, MysteriousGiftPanel } from './MysteriousGiftPanel';
export {
  OptionalGiftPackCell,
  OptionalGiftPackItem,
  OptionalGiftPackPanel,
  OptionalGiftPackSelect,
} from './OptionalGiftPackPanel';
