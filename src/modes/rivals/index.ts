export { CrossRivalSlapPicView } from './CrossRivalSlapPicView';
export { CrossRivalCampConfig } from './camps';
export { CrossRivalBoxStatus } from './constants';
export { CrossRivalEntranceItem } from './entrance/CrossRivalEntranceItem';
export { CrossRivalEntrancePanel } from './entrance/CrossRivalEntrancePanel';
export { CrossRivalTransferAreaItem, CrossRivalTransferAreaView } from './entrance/CrossRivalTransferAreaView';
export { CrossRivalTransferItemInfo } from './entrance/CrossRivalTransferItemInfo';
export { CrossRivalTransferView } from './entrance/CrossRivalTransferView';
export { CrossRivalModel } from './event/CrossRivalModel';
export * from './feature';
export { CrossRivalBattleWin } from './fights/CrossRivalBattleWin';
export * from './figures';
export { CrossRivalBuffDetailItem, CrossRivalBuffDetailShowPanel, CrossRivalBuffItem } from './hud/buffs';
export { CrossRivalBattleItem } from './hud/CrossRivalBattleItem';
export { CrossRivalBattleTipItem, CrossRivalBattleTipView } from './hud/CrossRivalBattleTipView';
export { CrossRivalBattleUIPanel } from './hud/CrossRivalBattleUIPanel';
export {
  CrossRivalFindPlayer,
  CrossRivalFindPlayerCell,
  CrossRivalFindPlayerIcon,
} from './hud/CrossRivalFindPlayer';
export { CrossRivalFlagInfoPanel } from './hud/CrossRivalFlagInfoPanel';
export { CrossRivalMainView } from './hud/CrossRivalMainView';
export { CrossRivalRebornPanel } from './hud/CrossRivalRebornPanel';
export {
  CrossRivalFinalSettlementItem,
  CrossRivalFinalSettlementView,
  CrossRivalSettlementView,
} from './results/CrossRivalFinalSettlementView';
export { CrossRivalRankItem } from './results/CrossRivalRankItem';
export { CrossRivalBannerItem, CrossRivalRankMainWin } from './results/CrossRivalRankMainWin';
export { CrossRivalRankPanel, CrossRivalRankRewardPanel } from './results/CrossRivalRankPanel';
export {
  CrossRivalExchangeShopPanel,
  CrossRivalExchangeShopTab,
  CrossRivalShopGroupItem,
  CrossRivalShopItem,
} from './results/shop';
export {
  CrossRivalCampTaskPanel,
  CrossRivalPersonalTaskPanel,
  CrossRivalTaskItem,
  CrossRivalTaskMainWin,
} from './results/tasks';
export { CrossRivalEntityData } from './room/CrossRivalEntityData';
export { CrossRivalRoomModel } from './room/CrossRivalRoomModel';
export * from './scene';
