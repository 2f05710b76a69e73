export { HomelandMapInventory, HomelandTabItem1, HomelandTaskLayer } from './HomelandMapInventory';
export { HomelandMapPanel } from './HomelandMapPanel';
export { HomelandShopGroupItem, HomelandShopItem, HomelandShopView } from './HomelandShopView';
export {
  HomelandIncomeCell,
  HomelandIncomePanel,
  HomelandLayoutMissingPanel,
  HomelandLayoutPanel,
  HomelandShareCodeView,
} from './windows';
