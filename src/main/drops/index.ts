export { DroppedItem } from './DroppedItem';
export { DroppedItemModel } from './DroppedItemModel';
