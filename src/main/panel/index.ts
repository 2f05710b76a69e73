export { MainPanel } from './MainPanel';
export { MainPanelAttrInfo, MainPanelAttrInfoItem } from './MainPanelAttrInfo';
export { MainPanelHelper } from './MainPanelHelper';
export { MainPopupEmojiItem, MainPopupEmojiPanel } from './MainPopupEmojiPanel';
export { MainTaskLayer } from './MainTaskLayer';
export { RoleButtonGroup } from './RoleButtonGroup';
