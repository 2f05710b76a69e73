import { feature, type RedCheck } from '../../core/modules/feature';
import { OrdinaryLoopShop, OrdinaryLoopTask } from './OrdinaryLoopMain';

const changes = ['ACTIVITY_INFO_UPDATE_TYPE6', 'ACTIVITY_INIT_DATA'];
const dot = (when: () => boolean, ...more: string[]): RedCheck => ({ when, after: () => [...changes, ...more] });

/** Events with tasks in rounds. */
export const loopEvents = feature({
  red: {
    TaskTab: dot(OrdinaryLoopTask.checkRankRedPoint, 'Game_Task_Update'),
    RoundReward: dot(OrdinaryLoopTask.checkRoundRewardRedPoint, 'Game_Task_Update'),
    ShopTab: dot(OrdinaryLoopShop.checkShowRedPoint, 'Recharge_Info_Update', 'Shop_Buy_Item'),
  },
});
