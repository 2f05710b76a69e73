export { entryMenus } from './feature';
export { ActivityEntry, ActivityPopLayerIconRule, MainActivityPopLayer } from './MainActivityPopLayer';
export * from './mainScreen';
export * from './offers';
export { QuestionnaireModel } from './QuestionnaireModel';
export { MainPopupMenuLockItemIconRule, RaidIconRule } from './raidMenu';
export * from './services';
export * from './systems';
