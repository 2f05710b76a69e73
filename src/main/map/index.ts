export { CommonRaidModel } from './CommonRaidModel';
export { IdleMapRaid } from './IdleMapRaid';
export { MainPanelBigMapView } from './MainPanelBigMapView';
