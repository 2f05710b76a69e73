export { AttrStepItem } from './AttrStepItem';
export * from './attributeCells';
export { GameUtil } from './GameUtil';
export { OtherPlayerInfoAttrItem } from './OtherPlayerInfoAttrItem';
export { QualityUtil } from './QualityUtil';
export { StarRow } from './StarRow';
