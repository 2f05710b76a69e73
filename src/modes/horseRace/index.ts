export {
  HorseRaceSelectHorseIcon,
  HorseRaceSelectHorseView,
  HorseRaceSelectPlayer,
  HorseRaceShowSelectView,
} from './choice/HorseRaceSelectHorseView';
export {
  HorseRaceSimpleHead,
  HorseRaceSpectorBottom,
  HorseRaceSpectorBottomList,
  HorseRaceSpectorBottomListItem,
} from './choice/spectators';
export { HorseRaceConst } from './consts';
export { HorseRaceMessageDef } from './events';
export * from './feature';
export { HorseRaceModel } from './HorseRaceModel';
export { HorseRaceSlapPicView } from './HorseRaceSlapPicView';
export {
  HorseRaceCardShowMainView,
  HorseRaceCardShowPanel,
  HorseRaceSingleCard,
  HorseRaceSpecialCardShowPanel,
} from './hand/guide';
export { HorseRaceCardItem, HorseRaceMiniCardItem } from './hand/HorseRaceCardItem';
export { HorseRaceHandComp, HorseRaceHandPanel } from './hand/HorseRaceHandComp';
export { HorseRaceFriendMatchView, HorseRaceSpectorHeadItem } from './lobby/HorseRaceFriendMatchView';
export { HorseRaceMainView } from './lobby/HorseRaceMainView';
export { HorseRaceMatchPlayerSlot } from './lobby/HorseRaceMatchPlayerSlot';
export { HorseRaceMatchGameView, HorseRaceMatchingView } from './lobby/matching';
export { HorseRaceSelectItemModeView, HorseRaceSelectModeView } from './lobby/menus';
export { HorseRaceGameLayer } from './race/HorseRaceGameLayer';
export { HorseRaceHorseEntity } from './race/HorseRaceHorseEntity';
export { HorseRaceHorseHead, HorseRaceHorseSignUI } from './race/heads';
export { HorseRaceDrawCardEntity, HorseRaceRouteItem } from './race/marks';
export {
  HorseRaceFinalSettlementView,
  HorseRaceRoundSettlementView,
  HorseRaceSettleHorseIcon,
  HorseRaceSettlementPlayerSlot,
} from './results/boards';
export { HorseRaceSettlementRankView, HorseRaceSettleRankHorseIcon } from './results/HorseRaceSettlementRankView';
export { HorseRaceLevelItem } from './season/HorseRaceLevelItem';
export { HorseRaceLevelRewardItem, HorseRaceLevelRewardView } from './season/HorseRaceLevelRewardView';
export { HorseRaceLogItem, HorseRaceLogView } from './season/HorseRaceLogView';
export { HorseRacePackView } from './season/HorseRacePackView';
export {
  HorseRaceRankItem,
  HorseRaceRankMainView,
  HorseRaceRankPanel,
  HorseRaceRankRewardPanel,
} from './season/HorseRaceRankMainView';
export { HorseRaceTaskView } from './season/HorseRaceTaskView';
export { HorseRaceVIPCardView } from './season/HorseRaceVIPCardView';
export { HorseRaceCheers, HorseRaceDanmakuItem } from './watch/HorseRaceCheers';
export { HorseRaceSpectorRacingItem, HorseRaceSpectorRacingView } from './watch/HorseRaceSpectorRacingView';
export { HorseRaceWatchLayer } from './watch/HorseRaceWatchLayer';
