import { feature } from '../../core/modules/feature';
import { OrdinaryLoopShop, OrdinaryLoopTask } from './OrdinaryLoopMain';

/** Events with tasks in rounds. */
export const loopEvents = feature({
  red: {
    TaskTab: OrdinaryLoopTask.checkRankRedPoint,
    RoundReward: OrdinaryLoopTask.checkRoundRewardRedPoint,
    ShopTab: OrdinaryLoopShop.checkShowRedPoint,
  },
});
