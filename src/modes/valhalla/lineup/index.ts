export { ValhallaPickListItem, ValhallaPickPanel, ValhallaPickSlotItem } from './ValhallaPickPanel';
export {
  ValhallaSkillBondCell,
  ValhallaSkillSelectPanel,
  ValhallaSkillSlot,
} from './ValhallaSkillSelectPanel';
