export { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';
export { AlchemyGetRewardView } from './AlchemyGetRewardView';
export { AlchemyLvDetailItem, AlchemyLvDetailPanel } from './AlchemyLvDetailPanel';
export { AlchemyMainFormulaItem, AlchemyMainPanel } from './AlchemyMainPanel';
export { AlchemyMainWin } from './AlchemyMainWin';
export { AlchemyModel } from './AlchemyModel';
export { AlchemyWishItem, AlchemyWishPanel } from './AlchemyWishPanel';
export {
  AlchemyDrawAgainItem,
  AlchemyDrawPreviewItem,
  AlchemyDrawPreviewPanel,
} from './events/AlchemyDrawPreviewPanel';
export { AlchemyActivityDropItem, AlchemyEventPillItem } from './events/brewPage';
export { ActivityAlchemyData, ActivityNewAlchemyData } from './events/data';
export { AlchemyEventNote } from './events/links';
export { AlchemyActivityNewPanel, AlchemyActivityPanel } from './events/pages';
export {
  AlchemyActivityDrawBubbleItem,
  AlchemyActivityDrawPanel,
  AlchemyActivityNewMainWin,
  AlchemyActivityNewShowPanel,
  AlchemyActivityShowPanel,
} from './events/windows';
export * from './feature';
export { AlchemyFormulaSelectTabCellItem, AlchemyFormulaSelectTabItem } from './formulaList';
export { AlchemyLevelBar, AlchemyMainProbabilityItem, BrewCosts, Cauldron } from './parts';
