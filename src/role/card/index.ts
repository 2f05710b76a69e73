export { AccountInfoCell, PlayerInfoPanel } from './PlayerInfoPanel';
