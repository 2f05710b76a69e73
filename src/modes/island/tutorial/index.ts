export { IslandGuideBarracksPanel } from './IslandGuideBarracksPanel';
export {
  IslandGuideAtkQueueCell,
  IslandGuideAtkQueuePanel,
  IslandGuideBattleMainWin,
  IslandGuideBattleQueueCell,
  IslandGuideBattleQueuePanel,
  IslandGuideDefQueueCell,
  IslandGuideDefQueuePanel,
} from './IslandGuideBattleMainWin';
export { IslandGuideBuildingCell, IslandGuideCampCell } from './IslandGuideBuildingCell';
export { IslandGuideCampCommanderCellNotName, IslandGuideMapExQueue } from './IslandGuideMapExQueue';
export { IslandGuideMapPanel } from './IslandGuideMapPanel';
export { IslandGuideModel } from './IslandGuideModel';
