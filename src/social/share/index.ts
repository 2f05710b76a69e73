export { ShareModel } from './ShareModel';
export { ShareSelectionCell, ShareSelectionView } from './ShareSelectionView';
export { ShareSettlementView } from './ShareSettlementView';
