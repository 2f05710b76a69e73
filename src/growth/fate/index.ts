export { FateMainWin } from './FateMainWin';
export { FateModel } from './FateModel';
export { FateNewTalentBookJobItem, FateNewTalentBookView } from './FateNewTalentBookView';
export { FateNewTalentPanel } from './FateNewTalentPanel';
export { fate } from './feature';
export { FateLinks, FateNewTalentBookItem, FateNewTalentPointItem } from './stars';
