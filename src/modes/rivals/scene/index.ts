export { CrossRivalGameMap, CrossRivalHelp } from './CrossRivalGameMap';
export { CrossRivalMapRaid } from './CrossRivalMapRaid';
