export { Radar, RadarBGType, RadarData } from './Radar';
export { RadarEdge } from './RadarEdge';
export { RadarNameItem } from './RadarNameItem';
