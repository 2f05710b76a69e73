export { LandModel } from './LandModel';
