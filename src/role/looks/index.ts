export { FashionModel } from './FashionModel';
