import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Component } from '../../engine';
import type { Stack } from '../rows';
import { TaskStatus, taskSort } from './rules';
import type { TaskEntry } from './TaskRow';

export interface TaskLook {
  /** Filters the tasks. Default: all. */
  pick?<Task extends { id: number; status: number }>(tasks: readonly Task[]): readonly Task[];
  /** Rewards of a task, if they differ from its table row, for example event points. */
  rewardsOf?(id: number): readonly Stack[];
  /** Text before the task, such as its frequency. */
  tagOf?(id: number, status: TaskStatus): string;
  /** The texts of the tasks have a place for the progress. */
  countsInText?: boolean;
  /** Claims the rewards, if the server uses a special request for them. */
  claim?(): void;
  /** Called after the player claimed rewards, for example to animate icons. */
  claimed?(ids: readonly number[]): void;
}

/** Whether a task list has claimable rewards. */
export const tasksWait = (type: number): boolean => !!GameModules.TaskModel?.getCompletedTaskInfos(type).length;

export interface TaskList extends TaskListSkin {}
/** Task list that updates automatically. One tap claims all available rewards. */
export class TaskList extends Component {
  private types: readonly number[] = [];
  private look: TaskLook = {};

  /** Shows the tasks of one or more types. For an activity pass `ActivityModel.getActivityTaskType(id)`. */
  show(types: number | readonly number[], look: TaskLook = {}): void {
    if (this.types.length) this.detached();
    this.types = [types].flat();
    this.look = look;
    if (this.stage) this.attached();
  }

  protected override attached(): void {
    super.attached();
    for (const type of this.types)
      MessageCenter.ins().addListener(`${MessageDef.Game_Task_Update}${type}`, this.refresh, this);
    if (this.types.length) this.refresh();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }

  refresh(): void {
    const all = this.types.flatMap((type) => GameModules.TaskModel?.getTaskDataByType(type) ?? []);
    const tasks = this.look.pick?.(all) ?? all;
    const entries = tasks.flatMap(({ id, status, progress }): TaskEntry[] => {
      const row = GameModules.Config.TaskConfig?.[id];
      if (!row) return [];
      const { textId, activeId, taskValue1: maxValue, reward } = row;
      const rewards = this.look.rewardsOf?.(id) ?? reward;
      const tag = this.look.tagOf?.(id, status);
      const { countsInText } = this.look;
      const entry = { id, textId, activeId, maxValue, rewards, status, progress, tag, countsInText };
      return [{ ...entry, claim: () => this.claim() }];
    });
    this.list.updateData(entries.sort(taskSort));
  }

  /** Claims all available rewards. */
  claim(): void {
    const { look } = this;
    for (const type of this.types) {
      const tasks = GameModules.TaskModel?.getTaskDataByType(type) ?? [];
      const done = tasks.filter(({ status }) => status === TaskStatus.Done).map(({ id }) => id);
      if (!done.length) continue;
      if (look.claim) {
        look.claim();
        return;
      }
      GameModules.TaskModel?.sendTaskReward(done, type, (ids) => ids.length && look.claimed?.(ids));
    }
  }
}
