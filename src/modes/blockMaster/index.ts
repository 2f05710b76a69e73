export { BlockMasterGameBlock } from './BlockMasterGameBlock';
export { BlockMasterGameEntrance } from './BlockMasterGameEntrance';
export { BlockMasterGameView } from './BlockMasterGameView';
export { BlockMasterModel } from './BlockMasterModel';
