export { ValhallaHeroIcon, ValhallaItemIcon, ValhallaJobItemIcon, ValhallaSkillItem } from './cells';
export { ValhallaIconRule, valhalla } from './feature';
export { ValhallaIMainWin } from './ValhallaIMainWin';
export { ValhallaModel } from './ValhallaModel';
export { ValhallaSlapPicView } from './ValhallaSlapPicView';
