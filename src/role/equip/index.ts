export { EquipAttrDesc, EquipDataPanel, EquipInfoAttr2Item, EquipInfoAttrItem } from './EquipDataPanel';
export { EquipListItem, EquipListItemStar } from './EquipListItem';
export { EquipListPanel } from './EquipListPanel';
export { EquipMatrixItem, EquipMatrixLayer, EquipMatrixView } from './EquipMatrix';
export { EquipModel } from './EquipModel';
export { EquipObtainView } from './EquipObtainView';
export { EquipBaseAttrItem, EquipReplaceInfoPanel } from './EquipReplaceInfoPanel';
export { EquipReplaceView } from './EquipReplaceView';
export { equipment } from './feature';
