export { HorseRaceConst } from './consts';
export { HorseRaceMessageDef } from './events';
export * from './feature';
export { HorseRaceModel } from './HorseRaceModel';
