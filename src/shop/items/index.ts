export { ItemModel } from './ItemModel';
