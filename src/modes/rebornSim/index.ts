export * from './feature';
export {
  RebornSimToruAttrItem,
  RebornSimToruBigTipAttrItem,
  RebornSimTourEventAttrItem,
  RebornSimTourEventContentItem,
  RebornSimTourItem,
} from './journey/items';
export { RebornEventChoice, RebornEventChoiceCell } from './journey/RebornEventChoice';
export {
  RebornSimAttrChangeCell,
  RebornSimAttrsChange,
  RebornSimBreakthroughView,
} from './journey/RebornSimBreakthroughView';
export { RebornSimRealmMain } from './journey/RebornSimRealmMain';
export { RebornSimTourPanel } from './journey/RebornSimTourPanel';
export {
  RebornIconShowItem,
  RebornSimAttrPanel,
  RebornSimAttrPanelItem,
  RebornSimElementItem,
  RebornSimElementPanel,
  RebornSimNameItem,
  RebornSimTalentAttrItem,
  RebornSimTalentDetailView,
  RebornSimTinyTalentItem,
} from './parts/widgets';
export { RebornSimBagItem, RebornSimBagPanel, RebornSimHeroPanel } from './past/RebornSimBagPanel';
export { RebornSimSettleChapterView } from './past/RebornSimSettleChapterView';
export { RebornSimSettlementView } from './past/RebornSimSettlementView';
export { RebornSimManager } from './RebornSimManager';
export { RebornSimModel } from './RebornSimModel';
export { RebornSimRoundData } from './RebornSimRoundData';
export { RebornEntranceView } from './start/RebornEntranceView';
export { RebornSimReward, RebornSimRewardItem } from './start/RebornSimReward';
export { RebornSimTalentItem, RebornSimTalentPanel } from './start/RebornSimTalentPanel';
export { RebornSimTalentPointItem, RebornSimTalentPointPanel } from './start/RebornSimTalentPointPanel';
