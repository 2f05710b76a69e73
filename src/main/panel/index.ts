export { MainPanel } from './MainPanel';
export { MainPanelHelper } from './MainPanelHelper';
export { MainPopupEmojiItem, MainPopupEmojiPanel } from './MainPopupEmojiPanel';
