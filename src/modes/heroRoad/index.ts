export { ImageToGridEditorView } from './editor/ImageToGridEditorView';
export { HeroRoadMapEntity, PlayingPlayerEntity } from './entities';
export { HeroRoadMapPanel } from './HeroRoadMapPanel';
