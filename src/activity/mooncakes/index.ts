export { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
export { MooncakeSkinInfoMap } from './looks';
