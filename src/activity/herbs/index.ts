export { ActivityGrassTasteData } from './ActivityGrassTasteData';
export { GrassTasteIconRule, herbs } from './feature';
export { GrassTasteMainView, GrassTasteRewardItem, GrassTasteRewardView } from './GrassTasteMainView';
