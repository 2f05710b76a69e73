export {
  DoubleTowerRankIcon,
  DoubleTowerRankSpineIcon,
  DoubleTowerRankStarLayer,
  DoubleTowerRankStarNode,
} from './badges';
export { DoubleTowerLogCell, DoubleTowerLogPanel } from './DoubleTowerLogPanel';
export { DoubleTowerFormationView, DoubleTowerPlayerInfoPanel } from './DoubleTowerPlayerInfoPanel';
export {
  DoubleTowerRankItem,
  DoubleTowerRankMainWin,
  DoubleTowerRankPanel,
  DoubleTowerRankRewardItem,
  DoubleTowerRankRewardPanel,
} from './DoubleTowerRankMainWin';
export {
  DoubleTowerRankFirstRewardsCell,
  DoubleTowerRankFirstRewardsPanel,
  DoubleTowerRankRewardsWin,
  DoubleTowerRankSeasonRewardsCell,
  DoubleTowerRankSeasonRewardsPanel,
} from './DoubleTowerRankRewardsWin';
export { DoubleTowerRankSettlementView } from './DoubleTowerRankSettlementView';
export { DoubleTowerDuelSettlementView, DoubleTowerSettlementView } from './DoubleTowerSettlementView';
