export { ActivityBoxPrivilegeCard, ActivityIdlePrivilegeCard } from './ActivityIdlePrivilegeCard';
export { CardPage, CardRightItem } from './CardPage';
export {
  BoxPrivilegeCard2IconRule,
  BoxPrivilegeCardOnTopIconRule,
  cards,
  IdlePrivilegeCardIconRule,
  IdlePrivilegeCardOnLeftIconRule,
  IdlePrivilegeCardOnTopIconRule,
  SuperGiftIconRule,
  SuperGiftOnLeftIconRule,
} from './feature';
export { ActivityPrivilegeCardItem, ActivityPrivilegeCardlevelItem } from './levels';
export { MonthCardItem } from './MonthCardItem';
export { FishingCard, LandCard, LifetimeCard, MineCard, MonthCard } from './pages';
export { SuperGiftMainView } from './SuperGiftMainView';
export { SuperVipPanel } from './SuperVipPanel';
