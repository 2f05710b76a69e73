export * from './feature';
export { TopCombatAchieveItem, TopCombatAchieveView } from './TopCombatAchieveView';
export { TopCombatLogView } from './TopCombatLogView';
export { TopCombatMainView } from './TopCombatMainView';
export { TopCombatModel } from './TopCombatModel';
export {
  TopCombatRankRewardDayPanel,
  TopCombatRankRewardWeekPanel,
  TopCombatRankRewardWin,
  TopCombatRankView,
} from './TopCombatRankView';
