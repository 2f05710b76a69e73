export { ActorModel } from './ActorModel';
export { PlayerInfoModel } from './PlayerInfoModel';
