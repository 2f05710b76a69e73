/*
 * Derives the state of pieces and gifts from the configuration, the event's tasks and the list of
 * opened gifts. A piece follows the status of its quest; a gift becomes ready once `isGiftReady`
 * accepts the tasks. The red point joins both sources, and the windows read the same gift state
 * before they open a gift.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { Task } from '../../shop/tasks/rules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { TaskStatus } from '../../ui/tasks/rules';
import { tasksWait } from '../../ui/tasks/TaskList';
import { BaseActivityData } from '../base';
import { taskListOf } from '../base/tables';
import { type GiftRow, isGiftReady, PUZZLE } from './rules';

/** Picture puzzle. `recordList` contains the opened gifts. */
export class ActivityPuzzleData extends BaseActivityData {
  override activityType = PUZZLE;

  /** Rewards are shown by `sendOpenGift`. */
  protected override showRewards(): void {}

  override getConfig() {
    return GameModules.Config.Activity25Config?.[this.id];
  }

  getRewardConfig() {
    return GameModules.Config.Activity25RewardConfig?.[this.id];
  }

  taskOf(key: number): Task | undefined {
    return GameModules.TaskModel.getActivityTaskDataById(this.id, this.getConfig()?.[key]?.questId ?? 0);
  }

  /**
   * `Rewarded` means that the reward was claimed, `Done` that it still waits. As arrow functions,
   * both keep `this` when passed on as callbacks.
   */
  isFinishTask = (key: number): boolean => this.taskOf(key)?.status === TaskStatus.Rewarded;
  isCompleteTask = (key: number): boolean => this.taskOf(key)?.status === TaskStatus.Done;

  getRewardState(gift: number): TaskStatus {
    // Tested first, so an opened gift never reports `Done` again, whatever its tasks say.
    if (this.recordList.includes(gift)) return TaskStatus.Rewarded;
    const row = records(this.getRewardConfig()).find(({ rewardId }) => rewardId === gift);
    const tasks = GameModules.TaskModel.getTaskDataByType(taskListOf(this.id));
    // A gift without a row also counts as `Running`, so it can neither be opened nor light the red
    // point.
    return row && isGiftReady(row, this.getConfig(), tasks) ? TaskStatus.Done : TaskStatus.Running;
  }

  isShowRedPoint(): boolean {
    const gifts = records(this.getRewardConfig());
    return (
      tasksWait(taskListOf(this.id)) || gifts.some(({ rewardId }) => this.getRewardState(rewardId) === TaskStatus.Done)
    );
  }

  /** Opens a gift and shows its rewards, even if the window was closed meanwhile. */
  sendOpenGift({ rewardId, rewards }: GiftRow): void {
    if (this.checkActivityAvailable(true))
      GameModules.ActivityModel.claimOne(this.id, 0, rewardId, 0, () => GetRewardView.OpenWithItems(rewards));
  }
}
BaseActivityData.Type(PUZZLE)(ActivityPuzzleData);
