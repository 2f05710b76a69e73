export { CommonBuyItemIcon } from './CommonBuyItemIcon';
export { CommonBuyItemPanel } from './CommonBuyItemPanel';
export { CommonMultipleBuyItemPanel } from './CommonMultipleBuyItemPanel';
export { CommonSellItemPanel } from './CommonSellItemPanel';
export { CostButton } from './CostButton';
export { ItemTipsView } from './ItemTipsView';
export { ItemWayItem, ItemWayView } from './ItemWayView';
export { NumInput } from './NumInput';
