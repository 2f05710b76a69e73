export { BattleRaid } from './BattleRaid';
export { EntityEffMgr } from './EntityEffMgr';
export { Fighter } from './Fighter';
export { MiniBuffItem } from './MiniBuffItem';
export { RaidInfoModel } from './RaidInfoModel';
export { RaidModel } from './RaidModel';
export { BattleSettlementView } from './windows/BattleSettlementView';
export { BattleWin } from './windows/BattleWin';
