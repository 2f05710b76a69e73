export { AllianceHuntingAssistDetailPanel, AllianceHuntingMainWin } from './AllianceHuntingMainWin';
export { AllianceHuntingPanel } from './AllianceHuntingPanel';
export {
  AllianceHuntingRewardInfoItem,
  AllianceHuntingRewardItem,
  AllianceHuntingRewardPanel,
} from './AllianceHuntingRewardPanel';
export { AllianceHuntingSettlementPanel } from './AllianceHuntingSettlementPanel';
export { hunting } from './feature';
export { GuildHunting } from './GuildHunting';
