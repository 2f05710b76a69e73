export {
  DisguiseAvatarIconItem,
  DisguiseAvatarItem,
  DisguiseBgItem,
  DisguiseBubbleItem,
  DisguiseFashionItem,
  DisguiseFashionPanelTabItem,
  DisguiseFootPrintItem,
  DisguiseTitleItem,
} from './cells';
export { DisguiseAvatarPanel } from './DisguiseAvatarPanel';
export { DisguiseBgPanel } from './DisguiseBgPanel';
export { DisguiseFashionPanel } from './DisguiseFashionPanel';
export { DisguiseMainView } from './DisguiseMainView';
export { DisguiseSuitPairItem, DisguiseSuitPairView } from './DisguiseSuitPairView';
export { DisguiseSuitPanel } from './DisguiseSuitPanel';
export { DisguiseSuitScoreInfoView } from './DisguiseSuitScoreInfoView';
export { DisguiseFootPrintPanel, DisguiseTitlePanel } from './DisguiseTitlePanel';
export { EquipFashionItem, EquipSkinCell, SelectItemIcon } from './details/cells';
export { EquipFashionView } from './details/EquipFashionView';
export { EquipSkinWin } from './details/EquipSkinWin';
export { FashionGetView } from './details/FashionGetView';
export { FashionInfoView } from './details/FashionInfoView';
export { FashionInfoView1 } from './details/FashionInfoView1';
export { wardrobe, wingLooks } from './feature';
export {
  DisguiseSuitColorItem,
  DisguiseSuitColorPanel,
  DisguiseSuitDyeingItem,
  DisguiseSuitItem,
  DisguiseSuitScore,
  DisguiseSuitScoreInfoItem,
  DisguiseSuitScoreStar,
  DisguiseSuitStar,
} from './suitCells';
export { DisguiseFashionToolItem, DisguiseFashionToolView } from './tool/DisguiseFashionToolView';
