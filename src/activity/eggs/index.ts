export { ActivitySmashEggsDate } from './ActivitySmashEggsDate';
export { eggs, SmashEggsActivityIconRule } from './feature';
export { SmashEggsShopView } from './SmashEggsShopView';
export { SmashEggsSummonItem } from './SmashEggsSummonItem';
export { SmashEggsSummonView } from './SmashEggsSummonView';
