import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { say } from '../../../core/text/say';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ArrayCollection } from '../../../engine';
import { Deed, MULTIPLYING, multipliersOf } from '../../../ui/values/multipliers';
import { POINTS, TaskType, taskSort, taskTables, waitingPoints } from '../rules';
import type { ActivationDailyTaskPointItem, DailyTaskEntry } from './cells';

const SYSTEM = 111;
const LENGTH = 530;
const HALF = 45;

const points = (): number => GameModules.ItemModel.GetItemCount(POINTS);
const waiting = (): number[] =>
  waitingPoints(points(), (threshold) => GameModules.TaskModel.checkDailyActivityRewardReceive(threshold));

export interface ActivationDailyTaskPanel extends ActivationDailyTaskPanelSkin {}
/** The tasks of today, and what their points bring. */
export class ActivationDailyTaskPanel extends BaseView {
  static checkShowRedPoint = (): boolean =>
    GameModules.UnlockSystem.isSystemUnlock(SYSTEM) &&
    (GameModules.TaskModel.getCompletedTaskInfos(TaskType.Daily).length > 0 || waiting().length > 0);

  static redEventListFun = (): string[] => [
    `${MessageDef.ITEM_UPDATE}${POINTS}`,
    MessageDef.Daily_Task_Activity_Reward_Update,
    MessageDef.Game_Task_Update,
  ];

  protected override OnOpen(): void {
    const { TaskModel: tasks } = GameModules;
    this.observe(`${MessageDef.ITEM_UPDATE}${POINTS}`, this.showPoints);
    this.observe(MessageDef.Daily_Task_Activity_Reward_Update, this.showPoints);
    this.observe(MessageDef.Game_Task_Update, this.showTasks);
    for (const type of MULTIPLYING)
      this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${type}`, () => {
        this.showMultipliers();
        this.showTasks();
      });
    this.observe(MessageDef.Daily_Task_Send_Reward, () => {
      const done = tasks.getCompletedTaskInfos(TaskType.Daily);
      if (done.length) tasks.sendTaskReward(done, TaskType.Daily);
    });
    this.observe(MessageDef.Daily_Task_Activity_Send_Reward, () => {
      const due = waiting();
      if (due.length) tasks.sendActivityDailyReward(due);
    });
    this.showTasks();
    this.showPoints();
    this.showMultipliers();
  }

  protected override OnClose(): void {
    this.clearPoints();
  }

  private showTasks(): void {
    const { TaskModel: tasks } = GameModules;
    const entries = tasks.getTaskDataByType(TaskType.Daily).flatMap(({ id, status, progress }): DailyTaskEntry[] => {
      const row = tasks.rowOf(id);
      if (!row) return [];
      return [{ id, textId: row.textId, rewards: row.reward, maxValue: row.taskValue1, status, progress }];
    });
    this.list.dataProvider = new ArrayCollection(entries.sort(taskSort));
  }

  private clearPoints(): void {
    for (const item of [...this.pointGroup.children]) ObjectPool.push(item);
  }

  private showPoints(): void {
    this.clearPoints();
    const rewards = Object.entries(taskTables().ConstConfig?.dailyReward ?? {});
    const most = Math.max(0, ...rewards.map(([threshold]) => Number(threshold))) || 1;
    for (const [threshold, reward] of rewards) {
      const item = ObjectPool.pop('ActivationDailyTaskPointItem') as ActivationDailyTaskPointItem;
      this.pointGroup.addChild(item);
      item.x = (Number(threshold) / most) * LENGTH - HALF;
      item.init(Number(threshold), reward);
    }
    this.pointLab.text = String(points());
    this.bar.value = (points() / most) * 100;
  }

  private showMultipliers(): void {
    const { back, found } = multipliersOf(Deed.DailyTasks);
    [this.returnLab, this.findBackLab].forEach((label, i) => {
      const factor = [back, found][i];
      UIUtils.setIncludeInLayoutVisible(label, factor > 0);
      label.text = say('奖励×{0}', factor);
    });
  }
}
