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
export { DisguiseSuitPanel } from './DisguiseSuitPanel';
export { DisguiseSuitScoreInfoView } from './DisguiseSuitScoreInfoView';
export { DisguiseFootPrintPanel, DisguiseTitlePanel } from './DisguiseTitlePanel';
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
