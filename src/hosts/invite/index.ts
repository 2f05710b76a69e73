export { InviteRewardIconRule, invite } from './feature';
export { IMModel } from './IMModel';
export { InviteDailyDetailPanel } from './InviteDailyDetailPanel';
export {
  InviteMainPanel,
  InviteMainPanelItem,
  InviteMainPanelTab,
  InviteMainPaneRedPackItem,
  InviteYouYiJinItem,
} from './InviteMainPanel';
export { InviteModel } from './InviteModel';
