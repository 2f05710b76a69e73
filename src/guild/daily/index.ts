export { AllianceShopItem, AllianceShopPanel } from './AllianceShopPanel';
export { AllianceTaskPanel } from './AllianceTaskPanel';
export { daily } from './feature';
export { GuildDaily } from './GuildDaily';
