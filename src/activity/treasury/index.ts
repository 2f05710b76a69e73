export { ActivityKingTreasuryData } from './ActivityKingTreasuryData';
export { KingTreasuryIconRule, treasury } from './feature';
export { KingTreasuryPanel, KingTreasuryShowItemCell, KingTreasuryTipCell } from './KingTreasuryPanel';
export { KingTreasuryPreviewCell, KingTreasuryPreviewPanel } from './KingTreasuryPreviewPanel';
export { KingTreasuryRewardView } from './KingTreasuryRewardView';
