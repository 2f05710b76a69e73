export { CommonRaidModel } from './CommonRaidModel';
export { IdleMapRaid } from './IdleMapRaid';
export { IdleSPRoleFSM } from './IdleSPRoleFSM';
export { MainPanelBigMapView } from './MainPanelBigMapView';
