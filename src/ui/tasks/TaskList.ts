import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Component } from '../../engine';
import type { Stack } from '../rows';
import { TaskStatus, taskSort } from './rules';
import type { TaskEntry } from './TaskRow';

export interface TaskLook {
  /** Which of them are shown, where that is not all. */
  pick?<Task extends { id: number; status: number }>(tasks: readonly Task[]): readonly Task[];
  /** What a task brings, where that is not what its row says: points of an event, for example. */
  rewardsOf?(id: number): readonly Stack[];
  /** A word before the task, such as how often it comes. */
  tagOf?(id: number, status: TaskStatus): string;
  /** Takes the rewards, where the server does not give them as those of other tasks. */
  claim?(): void;
  /** The player has taken rewards: now icons can fly. */
  claimed?(ids: readonly number[]): void;
}

/** The tasks of a list whose rewards wait. */
export const tasksWait = (type: number): boolean => !!GameModules.TaskModel?.getCompletedTaskInfos(type).length;

export interface TaskList extends TaskListSkin {}
/** The tasks of one list of the task model, always as they are. One tap takes all rewards that wait. */
export class TaskList extends Component {
  private type = 0;
  private look: TaskLook = {};

  /** Shows the tasks of a type; those of an activity have `ActivityModel.getActivityTaskType(id)`. */
  show(type: number, look: TaskLook = {}): void {
    if (this.type) this.detached();
    this.type = type;
    this.look = look;
    if (this.stage) this.attached();
  }

  protected override attached(): void {
    super.attached();
    if (!this.type) return;
    MessageCenter.ins().addListener(MessageDef.Game_Task_Update + this.type, this.refresh, this);
    this.refresh();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }

  refresh(): void {
    const all = GameModules.TaskModel?.getTaskDataByType(this.type) ?? [];
    const tasks = this.look.pick?.(all) ?? all;
    const entries = tasks.flatMap(({ id, status, progress }): TaskEntry[] => {
      const row = GameModules.Config.TaskConfig?.[id];
      if (!row) return [];
      const { textId, activeId, taskValue1: maxValue, reward } = row;
      const rewards = this.look.rewardsOf?.(id) ?? reward;
      const tag = this.look.tagOf?.(id, status);
      return [{ id, textId, activeId, maxValue, rewards, status, progress, tag, claim: () => this.claim() }];
    });
    this.list.updateData(entries.sort(taskSort));
  }

  /** Takes all rewards that wait. */
  claim(): void {
    const { type, look } = this;
    const tasks = GameModules.TaskModel?.getTaskDataByType(type) ?? [];
    const done = tasks.filter(({ status }) => status === TaskStatus.Done).map(({ id }) => id);
    if (done.length && look.claim) look.claim();
    else if (done.length) GameModules.TaskModel?.sendTaskReward(done, type, (ids) => ids.length && look.claimed?.(ids));
  }
}
