export { mainScreen } from './feature';
export { GMModel } from './GMModel';
export { MainPanel } from './MainPanel';
export { MainPanelHelper } from './MainPanelHelper';
export { MainPanelNew } from './MainPanelNew';
export { SlapPicModel } from './moments/SlapPicModel';
export { MainBattleMapLayer } from './parts/MainBattleMapLayer';
export { MainChest } from './parts/MainChest';
export { MainCurrencies } from './parts/MainCurrencies';
export { MainPanelArenaMask } from './parts/MainPanelArenaMask';
export { MainPanelAttrInfo, MainPanelAttrInfoItem } from './parts/MainPanelAttrInfo';
export { RoleButtonGroup } from './parts/RoleButtonGroup';
export { RoleExpProgressBar } from './parts/RoleExpProgressBar';
export { MainPanelNewEntrancePop } from './popups/MainPanelNewEntrancePop';
export {
  FishMainPopupEmojiPanel,
  HorseRacePopupEmojiPanel,
  MainPopupEmojiItem,
  MainPopupEmojiPanel,
} from './popups/MainPopupEmojiPanel';
export { MainPopupMenuItem, MainPopupMenuView } from './popups/MainPopupMenuView';
