export { BoxTowerItem } from './BoxTowerItem';
export { BoxTowerView } from './BoxTowerView';
