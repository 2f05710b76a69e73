export { AttrStepItem } from './AttrStepItem';
export { GameUtil } from './GameUtil';
export { QualityUtil } from './QualityUtil';
export { StarRow } from './StarRow';
