export { SearchTreasureBlock } from './SearchTreasureBlock';
export { SearchTreasureEntranceView } from './SearchTreasureEntranceView';
export { SearchTreasureGameView } from './SearchTreasureGameView';
export { SearchTreasureModel } from './SearchTreasureModel';
