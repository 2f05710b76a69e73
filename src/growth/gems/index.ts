export { GemShapeBlock } from './blocks';
export { gems } from './feature';
export { GemModel } from './GemModel';
