export { ValhallaIconRule, valhalla } from './feature';
export { ValhallaModel } from './ValhallaModel';
