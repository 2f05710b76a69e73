export { FashionModel } from './FashionModel';
export { looks } from './feature';
