export { ActorModel } from './ActorModel';
export { PlayerInfoModel } from './PlayerInfoModel';
export { TemporaryRecordsModel } from './TemporaryRecordsModel';
