export { ActivityKiteGiftData } from './ActivityKiteGiftData';
export { KiteGiftIconRule, kites } from './feature';
export { KiteGiftDailyTask } from './KiteGiftDailyTask';
export { KiteGiftExchange, KiteGiftExchangeLayerItem } from './KiteGiftExchange';
export { KiteGiftMain, KiteGiftShop, KiteGiftShopItem } from './KiteGiftMain';
export { KiteGiftTask, KiteGiftTaskItem } from './KiteGiftTask';
