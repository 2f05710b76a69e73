export { SpiritIconRule, spirit } from './feature';
export { SpiritItemIcon } from './SpiritItemIcon';
export { SpiritMainView } from './SpiritMainView';
export { SpiritModel } from './SpiritModel';
