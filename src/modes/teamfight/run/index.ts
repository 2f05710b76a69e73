export { TeamFightEquipItemType } from './rules';
export { TeamFightModel } from './TeamFightModel';
