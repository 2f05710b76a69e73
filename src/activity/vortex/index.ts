export { ActivityVortexFishData } from './ActivityVortexFishData';
