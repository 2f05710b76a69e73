export { CurioPage, CuriosLevelStarView, CuriosLevelUpView } from './CurioPage';
export { CuriosDecomposePanel } from './CuriosDecomposePanel';
export { CuriosInfoMainWin, CuriosLevelUpMainWin } from './CuriosLevelUpMainWin';
export { CuriosMainWin } from './CuriosMainWin';
export { CuriosModel } from './CuriosModel';
export { CuriosNewCardPanel } from './CuriosNewCardPanel';
export { CuriosPavilionView } from './CuriosPavilionView';
export { CuriosShopPanel } from './CuriosShopPanel';
export { CuriosHouse, CuriosHouseSign, CuriosStreetBox, CuriosTaoBaoView } from './CuriosTaoBaoView';
export { CurioCard, CurioStand, CuriosCostItemIcon, CuriosLevelDescCell, CurioTile } from './cells';
export { CuriosIconRule, curios } from './feature';
export {
  CuriosAutoBagPanel,
  CuriosShowChancePanel,
  CuriosShowChanceQualityItem,
  CuriosShowConvertPanel,
} from './MarketPanels';
export {
  CuriosResonanceAttr,
  CuriosResonanceAttrCell,
  CuriosResonanceCell,
  CuriosResonanceInfoPanel,
  CuriosResonanceView,
} from './Resonance';
export { CurioCabinet, CurioSlot } from './ShopCabinets';
export { CuriosTaoBaoEntity } from './StreetPeople';
