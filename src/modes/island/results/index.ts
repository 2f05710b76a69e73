export * from './IslandRankItem';
export * from './IslandRankMainWin';
export * from './IslandRankPanel';
export * from './IslandReportWin';
export * from './rewards';
export * from './settlements';
