export { IslandBarracksPanel, IslandTroopItem } from './IslandBarracksPanel';
export * from './supplies';
