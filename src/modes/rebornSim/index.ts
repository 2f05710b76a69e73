export * from './feature';
export { RebornSimManager } from './RebornSimManager';
export { RebornSimModel } from './RebornSimModel';
export { RebornSimRoundData } from './RebornSimRoundData';
