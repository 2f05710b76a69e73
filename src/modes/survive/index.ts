export { SurviveEntityLayer } from './entities/SurviveEntityLayer';
export { SurviveBattleManager } from './SurviveBattleManager';
export { SurviveConst } from './SurviveConst';
export { SurviveModel } from './SurviveModel';
export { SurviveBattlePanel } from './screens/SurviveBattlePanel';
export { SurviveBattlePausePanel, SurvivePauseSkillItem } from './screens/SurviveBattlePausePanel';
export { SurviveMapBlock, SurviveMapLayer } from './screens/SurviveMapLayer';
export { SurviveBossMark, SurviveProgressBar } from './screens/SurviveProgressBar';
export { SurviveRevivePanel } from './screens/SurviveRevivePanel';
export { SurviveSelectRoleItem, SurviveSelectRolePanel } from './screens/SurviveSelectRolePanel';
export {
  SurviveSelectSkillPanel,
  SurviveSkillCommonIcon,
  SuviveSelectSkillCell,
} from './screens/SurviveSelectSkillPanel';
export { SurviveSettlementPanel } from './screens/SurviveSettlementPanel';
