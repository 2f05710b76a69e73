export { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
export { TreasureHuntDescView, TreasureHuntRewardShow, TreasureHuntRewardShowItem } from './chances';
export { hunt, TreasureHuntActivityIconRule, TreasureHuntExchangeIconRule } from './feature';
export { TreasureHuntExchangeView, TreasureHuntShopView, TreasureHuntTaskView } from './shops';
export { TreasureHuntItem } from './TreasureHuntItem';
export { TreasureHuntMainView } from './TreasureHuntMainView';
