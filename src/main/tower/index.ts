export { BoxTowerItem } from './BoxTowerItem';
export { BoxTowerView } from './BoxTowerView';
export { BoxTowerIconRule, tower } from './feature';
