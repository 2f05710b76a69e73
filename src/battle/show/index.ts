export { BloodItem } from './BloodItem';
export { WuXingDamageContentItem, WuXingDamageValueItem } from './WuXingDamageContentItem';
export { BattleImageNumItem, BattleSkillImageName } from './words';
