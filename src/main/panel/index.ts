export { MainChatLine, MainChatStrip } from './MainChatStrip';
export { MainPanel } from './MainPanel';
export { MainPanelAttrInfo, MainPanelAttrInfoItem } from './MainPanelAttrInfo';
export { MainPanelHelper } from './MainPanelHelper';
export { MainPanelNew } from './MainPanelNew';
export { MainPanelNewEntrancePop } from './MainPanelNewEntrancePop';
export { MainPopupEmojiItem, MainPopupEmojiPanel } from './MainPopupEmojiPanel';
export { MainTaskLayer } from './MainTaskLayer';
export { RoleButtonGroup } from './RoleButtonGroup';
