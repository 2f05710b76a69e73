export {
  TeamFightTestEquipItem,
  TeamFightTestEquipPanel,
  TeamFightTestHeroSelectItem,
  TeamFightTestHeroSelectPanel,
  TeamFightTestResultItem,
  TeamFightTestResultPanel,
  TeamFightTestStatementPanel,
} from './popups';
export { TeamFightTestBattleLayer, TeamFightTestCell } from './TeamFightTestBattleLayer';
export { TeamFightTestBattlePanel } from './TeamFightTestBattlePanel';
