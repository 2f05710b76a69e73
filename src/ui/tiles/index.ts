export { GrowthTile, NamedTile, type NamedTileLook, type TileLook } from './GrowthTile';
