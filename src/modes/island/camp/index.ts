export * from './follow';
export { IslandBuffInfoPanel } from './IslandBuffInfoPanel';
export * from './IslandCampCommandPanel';
export { IslandCampMainWin } from './IslandCampMainWin';
export * from './IslandCampMinePanel';
export * from './IslandCampWelfarePanel';
export * from './rewards';
