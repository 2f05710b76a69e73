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
export { IslandGuideModel } from './IslandGuideModel';
