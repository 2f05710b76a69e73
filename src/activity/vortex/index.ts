export { ActivityVortexFishData } from './ActivityVortexFishData';
export * from './feature';
