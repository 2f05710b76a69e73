export { FlappyManEditorView } from './editor/FlappyManEditorView';
export { FlappyManGameController } from './FlappyManGameController';
export { FlappyManCountDownView, FlappyManLevelFinishView, FlappyManPausePanelView } from './screens/dialogs';
export { FlappyManGameEntrance, FlappyManGameTypeItem } from './screens/FlappyManGameEntrance';
export { FlappyManCollectionView, FlappyManMainView, FlappyManPipeView } from './screens/FlappyManMainView';
