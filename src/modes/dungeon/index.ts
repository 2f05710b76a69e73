export { DungeonBossBattlePart, DungeonBossBattleWin } from './boss/DungeonBossBattleWin';
export { DungeonBossChallengeBuffBtn, DungeonBossChallengeBuffView } from './boss/DungeonBossChallengeBuff';
export { DungeonBossChallengeView } from './boss/DungeonBossChallengeView';
export {
  DungeonBossInfoPanel,
  DungeonBossInfoView,
  DungeonBossRewardItem,
  DungeonBossRewardPanel,
} from './boss/DungeonBossInfoView';
export { DungeonBossRankPopupItem, DungeonBossRankPopupView } from './boss/DungeonBossRankPopupView';
export { DungeonBossRankView } from './boss/DungeonBossRankView';
export { DungeonRaidModel, DungeonRaidPetSoulModel, DungeonRaidSecondModel } from './DungeonRaidModel';
export * from './feature';
export { DungeonBigMapView } from './hud/DungeonBigMapView';
export { DungeonDuelPart } from './hud/DungeonDuelPart';
export { DungeonFindPlayer, DungeonFindPlayerCell } from './hud/DungeonFindPlayer';
export { DungeonMainPanel, DungeonMainPanelTask } from './hud/DungeonMainPanel';
export { DungeonOutputPopupItem, DungeonOutputPopupView } from './hud/DungeonOutputPopupView';
export { DungeonPKHatred } from './hud/DungeonPKHatred';
export { DungeonPkValueWashPanel } from './hud/DungeonPkValueWashPanel';
export { DungeonSecondMainPanel } from './hud/DungeonSecondMainPanel';
export { DungeonSettingView } from './hud/DungeonSettingView';
export {
  DungeonTransferDescItem,
  DungeonTransferRankItem,
  DungeonTransferStageTab,
  DungeonTransferView,
} from './hud/DungeonTransferView';
export { DungeonBox } from './map/DungeonBox';
export { DungeonCatchPart, DungeonMapEntity, DungeonMapEntityBtnPart } from './map/DungeonMapEntity';
export { DungeonMapRaid } from './map/DungeonMapRaid';
export { DungeonPortal } from './map/DungeonPortal';
export { DungeonSecondMapRaid } from './map/DungeonSecondMapRaid';
export * from './petSouls';
export { SlapPicView } from './SlapPicView';
export { DungeonBossSettlementPart, DungeonBossSettlementView } from './settlement/DungeonBossSettlementView';
export { DungeonPKSettlementPart, DungeonPKSettlementView } from './settlement/DungeonPKSettlementView';
export { DungeonRewardFindItem, DungeonRewardFindView } from './settlement/DungeonRewardFindView';
export { DungeonWantedSettlementPart, DungeonWantedSettlementView } from './settlement/DungeonWantedSettlementView';
export { DungeonRewardTaskItem, DungeonRewardTaskPanel } from './tasks/DungeonRewardTaskPanel';
export { DungeonStarRewardRoll, DungeonStarRewardView } from './tasks/DungeonStarRewardView';
export { DungeonTaskMainWin } from './tasks/DungeonTaskMainWin';
export { DungeonWantedTaskItem, DungeonWantedTaskPanel } from './tasks/DungeonWantedTaskPanel';
export { ActivityDungeonSecondWarmUpData } from './warmUp/ActivityDungeonSecondWarmUpData';
export { DungeonSecondWarmUpView } from './warmUp/DungeonSecondWarmUpView';
