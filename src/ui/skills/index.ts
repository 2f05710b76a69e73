export { SkillDetailType } from './kinds';
export * from './lines';
export {
  ArtifactSkillDetail,
  BattleSkillDetail,
  Skill2Detail,
  SkillDetail,
  SkillDetailSub,
  ValhallaSkillDetail,
} from './SkillDetail';
export { SkillItem, SkillItem1, SkillItem2, SkillShowItem } from './SkillItem';
