export { FormationEnchantItem, FormationEnchantView } from './FormationEnchantView';
export { FormationItemIcon } from './FormationItemIcon';
export { FormationMainView } from './FormationMainView';
export { FormationMainWin } from './FormationMainWin';
export { FormationModel } from './FormationModel';
export { FormationIconRule, formation } from './feature';
export { FormationChangeView, FormationGradeView, FormationInfoView } from './popups';
