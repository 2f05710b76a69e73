export { BattleSettlementView } from './BattleSettlementView';
export { BattleWin } from './BattleWin';
export { Fighter } from './Fighter';
export { RaidInfoModel } from './RaidInfoModel';
export { RaidModel } from './RaidModel';
