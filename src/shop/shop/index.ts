export { ShopModel } from './ShopModel';
