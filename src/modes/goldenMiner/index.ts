export { GoldenMinerEntranceView } from './GoldenMinerEntranceView';
export { GoldenMinerBuffDescItem, GoldenMinerBuffItem, GoldenMinerGameView } from './GoldenMinerGameView';
export { GoldenMinerMineItem } from './GoldenMinerMineItem';
export { GoldenMinerModel } from './GoldenMinerModel';
export { GoldenMinerShopItem, GoldenMinerShopLayer, GoldenMinerShopView } from './GoldenMinerShopView';
