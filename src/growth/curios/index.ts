export { CurioPage, CuriosLevelStarView, CuriosLevelUpView } from './CurioPage';
export { CuriosDecomposePanel } from './CuriosDecomposePanel';
export { CuriosInfoMainWin, CuriosLevelUpMainWin } from './CuriosLevelUpMainWin';
export { CuriosMainWin } from './CuriosMainWin';
export { CuriosModel } from './CuriosModel';
export { CuriosPavilionView } from './CuriosPavilionView';
export { CuriosHouse, CuriosStreetBox, CuriosTaoBaoView } from './CuriosTaoBaoView';
export { CurioCard, CurioStand, CuriosCostItemIcon, CuriosLevelDescCell, CurioTile } from './cells';
export { CuriosIconRule, curios } from './feature';
export {
  CuriosResonanceAttrCell,
  CuriosResonanceCell,
  CuriosResonanceInfoPanel,
  CuriosResonanceView,
} from './Resonance';
export { CuriosTaoBaoEntity } from './StreetPeople';
