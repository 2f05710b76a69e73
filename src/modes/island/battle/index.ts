export { IslandBarracksPanel } from './IslandBarracksPanel';
export {
  IslandAtkQueuePanel,
  IslandBattleMainWin,
  IslandBattleQueuePanel,
  IslandDefQueuePanel,
} from './IslandBattleMainWin';
export { IslandBattleQueueCell } from './IslandBattleQueueCell';
export { IslandAtkQueueCell, IslandDefQueueCell } from './QueueCell';
export { IslandTroopItem } from './ShipDeck';
export * from './supplies';
