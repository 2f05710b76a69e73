export { GemShapeBlock } from './blocks';
export {
  FateGemComposeMainWin,
  FateGemComposePanel,
  FateGemExchangePanel,
  FateGemSpecialComposePanel,
  FateGemSpecialDecomposePanel,
  GemKindTile,
  GemRecipeTile,
} from './compose';
export { FateGemAutoComposePanel } from './FateGemAutoComposePanel';
export { FateGemEchoItem, FateGemEchoPanel } from './FateGemEchoPanel';
export { FateGemInfoPanel } from './FateGemInfoPanel';
export { FateGemPanel } from './FateGemPanel';
export { FateGemShopGroupItem, FateGemShopItem, FateGemShopPanel } from './FateGemShopPanel';
export { FateIconRule, gems } from './feature';
export { GemBag } from './GemBag';
export { GemBoard } from './GemBoard';
export { GemFieldCell } from './GemFieldCell';
export { GemModel } from './GemModel';
