export { FishEntity } from './FishEntity';
export { FishEntityData } from './FishEntityData';
export { FishEntityIcon } from './FishEntityIcon';
export { FishMapRaid, VortexFishMapRaid } from './FishMapRaid';
export { FishRaid } from './FishRaid';
