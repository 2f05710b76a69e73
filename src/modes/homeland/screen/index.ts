export { HomelandMapInventory, HomelandTabItem1, HomelandTaskLayer } from './HomelandMapInventory';
export { HomelandMapPanel } from './HomelandMapPanel';
