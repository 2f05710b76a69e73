export { ValhallaPickListItem, ValhallaPickPanel, ValhallaPickSlotItem } from './ValhallaPickPanel';
