export {
  TeamFightHandBookEquipItem,
  TeamFightHandBookEquipPanel,
  TeamFightHandBookMainWin,
  TeamFightHandBookRaceItem,
  TeamFightHandBookRacePanel,
} from './TeamFightHandBookMainWin';
export { TeamFightLogFlagCell, TeamFightLogItem, TeamFightLogPanel } from './TeamFightLogPanel';
