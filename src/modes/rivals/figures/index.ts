export { CrossRivalBox } from './CrossRivalBox';
export { CrossRivalLineEffItem, CrossRivalMapEntity } from './CrossRivalMapEntity';
