export { ShopIconRule, shop } from './feature';
export { ShopDiamondCell, ShopDiamondPanel } from './pages/ShopDiamondPanel';
export { ShopExchangeCell, ShopExchangePanel } from './pages/ShopExchangePanel';
export { ShopGoodsCell, ShopGoodsPanel, ShopTokenCell } from './pages/ShopGoodsPanel';
export { ShopLimitCell, ShopLimitPanel, ShopLimitTypeCell } from './pages/ShopLimitPanel';
export { ShopMultiPayPanel } from './pages/ShopMultiPayPanel';
export { ShopSpecialCell, ShopSpecialPanel } from './pages/ShopSpecialPanel';
export { ShopMainWindow } from './ShopMainWindow';
export { ShopModel } from './ShopModel';
