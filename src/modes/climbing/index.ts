export {
  ClimbingTowerMain,
  ClimbingTowerRank,
  ClimbingTowerReward,
  ClimbingTowerRewardItem,
} from './ClimbingTowerMain';
export { ClimbingTowerModel } from './ClimbingTowerModel';
export { ClimbingTowerSettlementPanel, ClimbingTowerSettlementPart } from './ClimbingTowerSettlementPanel';
export * from './feature';
export {
  ClimbingTowerAutoPanel,
  ClimbingTowerReplaceSkillPanel,
  ClimbingTowerSkillIconItem,
  ClimbingTowerSkillPanel,
  ClimbingTowerSkillSelectionMain,
} from './skills';
