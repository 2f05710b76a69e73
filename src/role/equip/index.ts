export { EquipListItem, EquipListPanel } from './EquipListPanel';
export { EquipModel } from './EquipModel';
export { EquipAttrLine, EquipCard, EquipReplaceView } from './EquipReplaceView';
