export { BoxLayer } from './BoxLayer';
export { BoxLayerModel } from './BoxLayerModel';
