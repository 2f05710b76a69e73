export { FishConst } from './FishConst';
export { FishHelp } from './FishHelp';
export { FishingModel } from './FishingModel';
export { FishRoomModel } from './FishRoomModel';
