export { AllianceAssistItem, AllianceAssistPanel } from './AllianceAssistPanel';
export { AllianceBlessDetailPanel, AllianceBlessPanel } from './AllianceBlessPanel';
export { support } from './feature';
export { GuildBlessing } from './GuildBlessing';
export { GuildExchange } from './GuildExchange';
export { GuildHelp } from './GuildHelp';
