export {
  LandBattleRecordItem,
  LandBattleRecordPanel,
  LandLogItem,
  LandLogMainWin,
  LandLogPanel,
} from './LandLogMainWin';
