export { FateModel } from './FateModel';
export { fate } from './feature';
