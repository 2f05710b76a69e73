export { attrLines, type Detail, DetailPanel, DetailSlotItem, itemName, type SlotData } from './DetailPanel';
