export { MainBattleMapLayer } from './MainBattleMapLayer';
export { MainChatLine, MainChatStrip } from './MainChatStrip';
export { MainChest } from './MainChest';
export { MainCurrencies } from './MainCurrencies';
export { MainPanel } from './MainPanel';
export { MainPanelArenaMask } from './MainPanelArenaMask';
export { MainPanelAttrInfo, MainPanelAttrInfoItem } from './MainPanelAttrInfo';
export { MainPanelHelper } from './MainPanelHelper';
export { MainPanelNew } from './MainPanelNew';
export { MainPanelNewEntrancePop } from './MainPanelNewEntrancePop';
export {
  FishMainPopupEmojiPanel,
  HorseRacePopupEmojiPanel,
  MainPopupEmojiItem,
  MainPopupEmojiPanel,
} from './MainPopupEmojiPanel';
export { MainPopupMenuItem, MainPopupMenuView } from './MainPopupMenuView';
export { MainTaskLayer } from './MainTaskLayer';
export { RoleButtonGroup } from './RoleButtonGroup';
export { RoleExpProgressBar } from './RoleExpProgressBar';
export { SlapPicModel } from './SlapPicModel';
