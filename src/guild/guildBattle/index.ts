export { AllianceGuildBattlePanel } from './AllianceGuildBattlePanel';
export { GuildBattleGuildShowCell, GuildBattleStarCell, GuildScoreCell } from './cards';
export { guildBattle } from './feature';
export { GuildBattleCompMainWin } from './GuildBattleCompMainWin';
export { GuildBattleGuildRankCell, GuildBattleGuildRankWin } from './GuildBattleGuildRankWin';
export { GuildBattleHeroInfoCell, GuildBattleHeroInfoWin } from './GuildBattleHeroInfoWin';
export { GuildBattleHeroShowItem } from './GuildBattleHeroShowItem';
export { GuildBattleMarqueeCell } from './GuildBattleMarqueeController';
export { GuildBattleModel } from './GuildBattleModel';
export {
  GuildBattleRewardGuildRankView,
  GuildBattleRewardMainWin,
  GuildBattleRewardPeopleView,
} from './GuildBattleRewardMainWin';
export { GuildBattleSettlementPanel } from './GuildBattleSettlementPanel';
export { GuildBattleCompMyView, GuildBattleCompOtherView } from './lineups';
export {
  GuildBattleBattleRecordCell,
  GuildBattleBattleRecordWin,
  GuildBattleLogCell,
  GuildBattleLogWin,
} from './records';
