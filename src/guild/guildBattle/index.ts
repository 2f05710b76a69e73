export { guildBattle } from './feature';
export { GuildBattleModel } from './GuildBattleModel';
