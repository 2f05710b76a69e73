export { BattleRaid } from './BattleRaid';
export { EntityEffMgr } from './EntityEffMgr';
export { Fighter } from './Fighter';
export { fights } from './feature';
export {
  BossDamageGearBattleRaid,
  GuildBossBattleRaid,
  SwordParadiseBossBattleRaid,
} from './kinds/BossDamageGearBattleRaid';
export { CrossRivalBattleRaid } from './kinds/CrossRivalBattleRaid';
export { DungeonBossBattleRaid } from './kinds/DungeonBossBattleRaid';
export { FashionShowBattleRaid } from './kinds/FashionShowBattleRaid';
export { DungeonBattleRaid, HalfScreenBattleRaid } from './kinds/HalfScreenBattleRaid';
export { TTFeedNewFakeBattleRaid } from './kinds/TTFeedNewFakeBattleRaid';
export { LocalBattleHelp } from './local/LocalBattleHelp';
export { MiniBuffItem } from './MiniBuffItem';
export { RaceBadge } from './RaceBadge';
export { RaidInfoModel } from './RaidInfoModel';
export { RaidModel } from './RaidModel';
export { BattleRadarItem } from './windows/BattleRadarItem';
export { BattleSettlementView } from './windows/BattleSettlementView';
export { BattleSideCard } from './windows/BattleSideCard';
export { BattleWin } from './windows/BattleWin';
export { BossGearBar } from './windows/BossGearBar';
export { BattleOverWindows, DungeonBattleWin, FashionShowBattleWin } from './windows/DungeonBattleWin';
export { DungeonItemIcon, DungeonSettlementView } from './windows/DungeonSettlementView';
export { FightTimeLimit } from './windows/FightTimeLimit';
