export { BloodlineComposeAndSwapPanel } from './BloodlineComposeAndSwapPanel';
export { BloodlineDetailPanel } from './BloodlineDetailPanel';
export { BloodlineEchoItem, BloodlineEchoPanel } from './BloodlineEchoPanel';
export { BloodlineHandBookDetailView, BloodlineHandBookIcon, BloodlineHandBookView } from './BloodlineHandBook';
export { BloodlineMainWin } from './BloodlineMainWin';
export { BloodlineModel } from './BloodlineModel';
export { BloodlineObtainPanel } from './BloodlineObtainPanel';
export { BloodlineRefiningItem } from './BloodlineRefiningItem';
export { BloodlineRefiningPanel } from './BloodlineRefiningPanel';
export { BloodlineSpecialRefiningPanel } from './BloodlineSpecialRefiningPanel';
export { BloodlineStarScoreCell, BloodlineStarScorePanel } from './BloodlineStarScorePanel';
export { BloodlineWishPanel } from './BloodlineWishPanel';
export {
  BloodlineDetailSkillItem,
  BloodlineItemIcon,
  BloodlineSkillTypeTipCell,
  BloodlineStarItem,
  BloodlineStarList,
  BloodlineStrip,
  BloodlineTierCell,
} from './cells';
export { BloodlineIconRule, bloodlines } from './feature';
export { ChatBloodDetailPanel, OtherPlayerBloodlineDetailPanel } from './OtherPlayerBloodlineDetailPanel';
