export * from './IslandRankItem';
export { IslandRankMainWin, IslandRankRewardMain } from './IslandRankMainWin';
export { IslandRankPanel, IslandRankPanel1, IslandRankPanel2 } from './IslandRankPanel';
export {
  IslandReportBuildingCell,
  IslandReportPanel,
  IslandReportPlayerCell,
  IslandReportWin,
} from './IslandReportWin';
export * from './settlements';
