export { BagComposeItem, BagComposePage } from './bag/BagComposePage';
export { BagComposeView } from './bag/BagComposeView';
export { BagPage, BagView, BagViewItem } from './bag/BagView';
export { BagIconRule, bag } from './feature';
export { ItemModel } from './ItemModel';
export { ArtifactChooseItemIcon, ArtifactItemUseView } from './use/ArtifactItemUseView';
export { ChooseItemIcon } from './use/ChooseItemIcon';
export { ItemPreviewView } from './use/ItemPreviewView';
export { ItemUseView } from './use/ItemUseView';
export {
  QiXiTalkColorItem,
  QiXiTalkItemUseView,
  QiXiTalkTextSelectItem,
  QiXiTalkTextSelectView,
} from './use/QiXiTalkItemUseView';
