export { MineAutoSettingPanel } from './MineAutoSettingPanel';
export { MineEventGetRewardPanel } from './MineEventGetRewardPanel';
export { MineEventMainPanel, MineEventTabItem } from './MineEventMainPanel';
export { MinePrivilegeRewardPanel } from './MinePrivilegeRewardPanel';
export { MineShopPanel } from './MineShopPanel';
export {
  MineEventBattlePanel,
  MineEventChoiceRewardPanel,
  MineEventShopItem,
  MineEventShopPanel,
} from './panels';
