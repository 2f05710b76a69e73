export { CrossRivalBox } from './CrossRivalBox';
export { CrossRivalEssenceEntity } from './CrossRivalEssenceEntity';
export { CrossRivalFormationEntity } from './CrossRivalFormationEntity';
export { CrossRivalLineEffItem, CrossRivalMapEntity } from './CrossRivalMapEntity';
