export { CommonRaidModel } from './CommonRaidModel';
export { GooseSlapPicView } from './GooseSlapPicView';
export { IdleMapRaid } from './IdleMapRaid';
export { IdleSPRoleFSM } from './IdleSPRoleFSM';
export { MainPanelBigMapView } from './MainPanelBigMapView';
