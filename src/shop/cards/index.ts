export { CardPage, CardRightItem } from './CardPage';
export { MonthCardItem } from './MonthCardItem';
export { FishingCard, LandCard, LifetimeCard, MineCard, MonthCard } from './pages';
export { SuperGiftMainView } from './SuperGiftMainView';
