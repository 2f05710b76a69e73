export { GameUtil } from './GameUtil';
export { QualityUtil } from './QualityUtil';
