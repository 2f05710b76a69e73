export { IslandBarracksPanel, IslandTroopItem } from './IslandBarracksPanel';
export {
  IslandAtkQueuePanel,
  IslandBattleMainWin,
  IslandBattleQueuePanel,
  IslandDefQueuePanel,
} from './IslandBattleMainWin';
export { IslandBattleQueueCell } from './IslandBattleQueueCell';
export { IslandAtkQueueCell, IslandDefQueueCell } from './QueueCell';
export * from './supplies';
