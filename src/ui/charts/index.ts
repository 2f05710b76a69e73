export { Radar, RadarBGType, RadarData, RadarEdge, RadarNameItem } from './Radar';
