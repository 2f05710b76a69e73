export { LandCropDetailPanel } from './LandCropDetailPanel';
export { LandMouseAppearanceItem, LandMouseAppearancePanel } from './LandMouseAppearancePanel';
export { LandMousePanel, LandMouseStateItem, LandMouseTiredItem } from './LandMousePanel';
export { LandStealingDetailPanel } from './LandStealingDetailPanel';
export { LandStealItem, LandStealPanel } from './LandStealPanel';
export { LandRobberBattleResultPanel, LandStealSettlementPanel } from './results';
