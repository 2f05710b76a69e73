/*
 * Types the task requests, their replies and the task push that TaskModel sends and receives.
 */
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Task } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    taskReward(fields: { ids: readonly number[]; type: number }): { ids: number[]; rewardInfo: RewardInfo };
    /** Claims rewards for daily points. */
    activityDailyReward(fields: { aps: readonly number[] }): { aps?: number[]; rewardInfo: RewardInfo };
    /**
     * TaskModel takes a result other than 0 as refused.
     */
    activityRebate(fields: object): { result: number; rewardInfo: RewardInfo };
  }
  interface Pushes {
    task: { task: Task };
  }
}
