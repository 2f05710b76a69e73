export { FightLogItem } from './FightLogItem';
export { GalleryStairs } from './gallery';
export { LadderStairs } from './LadderStairs';
export { PlaceRewardPage } from './PlaceRewardPage';
export { PlayerTile } from './PlayerTile';
export { Staircase } from './Staircase';
export { StairsItem } from './StairsItem';
export { SynthTowerPauseView } from './SynthTowerPauseView';
