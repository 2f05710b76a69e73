export { HeadIconRule, playerCard } from './feature';
export { AccountInfoCell, PlayerInfoPanel } from './PlayerInfoPanel';
