export { ValhallaSummonCell } from './ValhallaSummonCell';
export { ValhallaSummonPanel, ValhallaSummonTab } from './ValhallaSummonPanel';
export { ValhallaSummonResultView } from './ValhallaSummonResultView';
export { ValhallaWishListCell, ValhallaWishListPanel } from './ValhallaWishListPanel';
