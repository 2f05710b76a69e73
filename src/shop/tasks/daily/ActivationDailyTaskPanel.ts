/*
 * Shows the daily task list, the point milestones above it and the current multipliers, and
 * decides the red dot for the tab. Points are an item count, while claimed thresholds live in
 * TaskModel, so both are read anew on each redraw. OnOpen registers the observers and then draws
 * once by hand, since the messages report later changes alone.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { BaseView } from '../../../core/view/BaseView';
import { rewardState } from '../../../ui/progress/MilestoneBar';
import { Deed, MULTIPLYING, multipliersOf, showMultipliers } from '../../../ui/values/multipliers';
import { POINTS, TaskStatus, TaskType, waitingPoints } from '../rules';

const SYSTEM = System.DailyTasks;

const points = (): number => GameModules.ItemModel.GetItemCount(POINTS);
const waiting = (): number[] =>
  waitingPoints(points(), (threshold) => GameModules.TaskModel.checkDailyActivityRewardReceive(threshold));

/** Text with the current multiplier of a task. */
function worthOf(id: number, status: TaskStatus): string {
  // Factors of 0 are left out. A back factor of 2 and a found factor of 3 give "×2 ×3"; with both
  // at 0, or once the reward is claimed, the tag is empty.
  const { back, found } = multipliersOf(Deed.DailyTasks, id);
  const factors = status === TaskStatus.Rewarded ? [] : [back, found].filter((factor) => factor > 0);
  return factors.length ? say('奖励{0}', factors.map((factor) => `×${factor}`).join(' ')) : '';
}

export interface ActivationDailyTaskPanel extends ActivationDailyTaskPanelSkin {}
/** Today's tasks and the rewards for their points. */
export class ActivationDailyTaskPanel extends BaseView {
  static checkShowRedPoint = (): boolean =>
    GameModules.UnlockSystem.isSystemUnlock(SYSTEM) &&
    (GameModules.TaskModel.getCompletedTaskInfos(TaskType.Daily).length > 0 || waiting().length > 0);

  protected override OnOpen(): void {
    this.observe(`${MessageDef.ITEM_UPDATE}${POINTS}`, this.showPoints);
    this.observe(MessageDef.Daily_Task_Activity_Reward_Update, this.showPoints);
    this.observe(MessageDef.PLAYER_DAY_UPDATE, this.showPoints);
    for (const type of MULTIPLYING)
      this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${type}`, () => {
        this.showMultipliers();
        // The tags come from worthOf, so the rows must be redrawn when a multiplying activity
        // changes.
        this.taskList.refresh();
      });
    this.taskList.show(TaskType.Daily, { tagOf: worthOf });
    this.showPoints();
    this.showMultipliers();
  }

  private showPoints(): void {
    const now = points();
    const { TaskModel: tasks } = GameModules;
    const milestones = Object.entries(GameModules.Config.ConstConfig?.dailyReward ?? {}).map(([threshold, reward]) => {
      // Object keys are strings, so the threshold is converted before it is compared with the
      // points.
      const score = Number(threshold);
      return {
        score,
        rewards: [reward],
        state: rewardState(now >= score, tasks.checkDailyActivityRewardReceive(score)),
      };
    });
    // One tap claims all reached thresholds together. With 45 points and 20 already claimed out of
    // 20, 40 and 60, it sends just 40.
    this.milestones.show(now, milestones, { claim: () => tasks.sendActivityDailyReward(waiting()) });
    this.pointLab.text = String(now);
  }

  private showMultipliers(): void {
    showMultipliers(Deed.DailyTasks, { back: this.returnLab, found: this.findBackLab });
  }
}
