export { KungfuSkillCell, ResetKungfuItem, ResetKungfuSkillCell, SkillTagItem } from './cells';
export { kungfu } from './feature';
export { ResetKungfuWin } from './ResetKungfuWin';
export { RoleInfoPanel } from './RoleInfoPanel';
export { RoleMainWin } from './RoleMainWin';
