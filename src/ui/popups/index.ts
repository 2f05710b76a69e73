export { ShowTotalAttrGroupItem, ShowTotalAttrItem, ShowTotalAttrView } from './attributes/ShowTotalAttrView';
export { CommonDescPop, CommonDescPop2 } from './bubbles/CommonDescPop';
export { CommonRewardPreviewPop } from './bubbles/CommonRewardPreviewPop';
export { PopupTipsPanel } from './bubbles/PopupTipsPanel';
export { AttrItem, AttrItem2, AttrItem3 } from './cells/AttrItem';
export { ListView } from './cells/ListView';
export { PayButton } from './cells/PayButton';
export { RankItem, RankItemCross } from './cells/RankItem';
export { ShowChanceQualityItem, ShowChanceView } from './chances/ShowChanceView';
export { ShowChanceCell2, ShowChanceView2 } from './chances/ShowChanceView2';
export { UnlockNewSystemView } from './chances/UnlockNewSystemView';
export { SysHelpContent } from './help/SysHelpContent';
export { SysHelpImageContent } from './help/SysHelpImageContent';
export { SysHelpImageContentAndJump } from './help/SysHelpImageContentAndJump';
export * from './lists/PopupList';
export * from './lists/PopupListItem';
export { CircularProgress } from './marks/CircularProgress';
export { EmptyGroup } from './marks/EmptyGroup';
export { QualityIcon } from './marks/QualityIcon';
export { TimeProgress } from './marks/TimeProgress';
export * from './posters/matches';
export * from './posters/modes';
export { OpeningPoster } from './posters/OpeningPoster';
export { GetRewardView } from './rewards/GetRewardView';
export { playResults, type ResultOptions } from './rewards/playResults';
export { CommonSettlementView } from './settlement/CommonSettlementView';
export {
  attrLine,
  playShowcase,
  Showcase,
  type ShowcaseData,
  ShowcaseItem,
  type ShowcaseLine,
} from './showcase/Showcase';
export { percent, type TableData, TableItem, type TableRow, TableView } from './TableView';
export { TextDialog, type TextRequest } from './TextDialog';
export { CostTipsView } from './tips/CostTipsView';
export { ExchangeTipsView } from './tips/ExchangeTipsView';
export { PowerCell } from './tips/PowerCell';
export { PowerTipItem } from './tips/PowerTipItem';
export { PowerTipView } from './tips/PowerTipView';
export { ResonanceTipsItem } from './tips/ResonanceTipsItem';
export { TipsItem } from './tips/TipsItem';
export { TipsView } from './tips/TipsView';
export { UserTips } from './tips/UserTips';
export { askCostOnceADay, askInTurn, type Question } from './warn/questions';
export { UserWarn } from './warn/UserWarn';
export { WarnWin } from './warn/WarnWin';
export { WarnWinLoginRecord } from './warn/WarnWinLoginRecord';
