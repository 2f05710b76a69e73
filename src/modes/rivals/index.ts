export { CrossRivalCampConfig } from './camps';
export { CrossRivalBoxStatus } from './constants';
export { CrossRivalModel } from './event/CrossRivalModel';
export * from './feature';
export { CrossRivalEntityData } from './room/CrossRivalEntityData';
export { CrossRivalRoomModel } from './room/CrossRivalRoomModel';
