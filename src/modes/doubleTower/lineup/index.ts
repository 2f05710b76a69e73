export {
  DoubleTowerBagHeroCell,
  DoubleTowerBagHeroCellStateType,
  DoubleTowerCommonCardCell,
  DoubleTowerOccupationTab,
} from './cells';
export { DoubleTowerBagPanel } from './DoubleTowerBagPanel';
export { DoubleTowerHeroFace } from './DoubleTowerHeroFace';
export { DoubleTowerMainPanel } from './DoubleTowerMainPanel';
export { DoubleTowerHeroCardListView, DoubleTowerTeam, DoubleTowerTeamCopy } from './DoubleTowerTeam';
export { ChatDoubleTowerDetail } from './shared';
export { DoubleTowerLocalStorageUtils } from './storage';
