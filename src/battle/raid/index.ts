export { Raid } from './Raid';
export { RaidMgr } from './RaidMgr';
