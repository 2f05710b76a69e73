export * from './elements';
export {
  ValhallaFormationCurEntriesShow,
  ValhallaFormationEntriesShow,
  ValhallaFormationEntriesShowItem,
  ValhallaFormationSkillShowItem,
  ValhallaFormationSkillShowView,
} from './entries';
export { valhallaBoard } from './feature';
export { ValhallaFormationInfoAttrItem, ValhallaFormationInfoShow } from './info';
export {
  ValhallaFormationAssist,
  ValhallaFormationConnect,
  ValhallaFormationMovebleItem,
  ValhallaFormationShowItem,
} from './links';
export { ValhallaFormationSkillInfoShowPanel, ValhallaFormationSkillItem } from './skills';
export { ValhallaFormationFilterItem, ValhallaFormationFilterLayer } from './ValhallaFormationFilterLayer';
export { ValhallaFormationGradeTab, ValhallaFormationMainView } from './ValhallaFormationMainView';
export { ValhallaFormationMovebleNode, ValhallaFormationNode } from './ValhallaFormationNode';
export { ValhallaFormationNodeAttr } from './ValhallaFormationNodeAttr';
export { ValhallaFormationNodeMap } from './ValhallaFormationNodeMap';
export { ValhallaFormationUseItem, ValhallaFormationUseItemPanel } from './ValhallaFormationUseItemPanel';
