export { HeroRoadMapEntity, PlayingPlayerEntity } from './entities';
export { HeroRoadMapPanel } from './HeroRoadMapPanel';
