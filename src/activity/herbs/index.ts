export { ActivityGrassTasteData } from './ActivityGrassTasteData';
export { GrassTasteIconRule, herbs } from './feature';
export {
  GrassTasteMainItem,
  GrassTasteMainView,
  GrassTasteRewardItem,
  GrassTasteRewardView,
} from './GrassTasteMainView';
