export { TeamFightPlayerInfoPanel } from './TeamFightPlayerInfoPanel';
export {
  TeamFightRankFirstRewardsPanel,
  TeamFightRankRewardsCell,
  TeamFightRankRewardsPage,
  TeamFightRankRewardsWin,
  TeamFightRankSeasonRewardsPanel,
} from './TeamFightRankRewardsWin';
export {
  TeamFightTopRankItem,
  TeamFightTopRankMainWin,
  TeamFightTopRankPanel,
  TeamFightTopRankRewardPanel,
} from './TeamFightTopRankMainWin';
