export { ActivityCarnivalData } from './ActivityCarnivalData';
export { Fireworks } from './Fireworks';
export { OpeningCelebrationActivityIconRule, opening } from './feature';
export {
  OpeningCelebrationExchange,
  OpeningCelebrationExchangePanel,
} from './OpeningCelebrationExchange';
export { OpeningCelebrationMain, OpeningCelebrationTask } from './OpeningCelebrationMain';
export { OpeningCelebrationScoreProgress } from './OpeningCelebrationScoreProgress';
export { OpeningCelebrationShop, OpeningCelebrationShopTab } from './OpeningCelebrationShop';
