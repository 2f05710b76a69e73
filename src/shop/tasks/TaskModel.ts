import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import type { Condition } from '../../core/unlock/measures';
import type { DisplayObject } from '../../engine';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Stack } from '../../ui/neighbours';

export enum TaskStatus {
  Running = 10,
  /** The reward waits. */
  Done = 20,
  Rewarded = 30,
}

export enum TaskType {
  Main = 1,
  Side = 9,
  Homeland = 14,
}

/** A task, as the server keeps it. */
export interface Task {
  id: number;
  type: number;
  status: TaskStatus;
  progress: number;
}

enum Guide {
  Point = 1,
  Jump = 2,
}

export interface TaskRow {
  id: number;
  type: number;
  textId: number;
  /** What is asked for, and how much of it. */
  activeId: number;
  taskValue1: number;
  reward: Stack[];
  guide?: Guide;
  guideValue?: number;
  guideValueATest?: number;
  nextId?: number;
}

interface Tables {
  TaskConfig?: Record<number, TaskRow>;
  SpecialTaskConfig?: Record<number, { conditions: Condition[] }>;
}

/** The types of an activity's tasks are its number with this bit. */
const ACTIVITY = 1 << 30;
const SYSTEMS_WAIT_FOR_TASKS = 2;
const MOST_ICONS = 5;

const tables = () => GameModules.Config as unknown as Tables;
const isOpen = ({ status }: Task): boolean => status === TaskStatus.Running || status === TaskStatus.Done;

/** All lists of tasks. What changes in them, the server says. */
export class TaskModel extends BaseSystem {
  private tasks: Record<number, Task[]> | undefined;
  private rebate = 0;

  constructor() {
    super();
    this.regNetMsg(PushId.task, this.onTaskUpdate);
  }

  initData({ tasksMap }: { tasksMap: Record<number, Task[]> }): void {
    this.tasks = tasksMap;
  }

  initActivityData({ rebateValue = 0 }: { rebateValue?: number }): void {
    this.rebate = rebateValue;
  }

  private onTaskUpdate({ task }: { task: Task }): void {
    if (!this.tasks) return;
    const list = this.getTaskDataByType(task.type);
    this.tasks[task.type] = list;
    const at = list.findIndex(({ id }) => id === task.id);
    if (at < 0) list.push(task);
    else list[at] = task;
    const bus = MessageCenter.ins();
    bus.dispatch(MessageDef.Game_Task_Update);
    bus.dispatch(MessageDef.Game_Task_Update + task.type);
    if (task.type !== TaskType.Main && task.type !== TaskType.Side) return;
    GameModules.UnlockSystem.sendConditionSystems(SYSTEMS_WAIT_FOR_TASKS);
    if (at < 0) GameModules.GuideUtil?.taskGuideCheck(task.type);
  }

  // ---- questions

  rowOf(id: number): TaskRow | undefined {
    return tables().TaskConfig?.[id];
  }

  getTaskDataByType(type: number): Task[] {
    return this.tasks?.[type] ?? [];
  }

  getTaskDataById(id: number): Task | undefined {
    return this.getTaskDataByType(this.rowOf(id)?.type ?? 0).find((task) => task.id === id);
  }

  /** Whether a task is done, with its reward taken or not. */
  checkTaskWinById(id: number): boolean {
    return (this.getTaskDataById(id)?.status ?? TaskStatus.Running) >= TaskStatus.Done;
  }

  getActivityTaskDataById(activity: number, id: number): Task | undefined {
    return this.getTaskDataByType(activity | ACTIVITY).find((task) => task.id === id);
  }

  /** The first one that is not over; when all are, the last. */
  getShowTaskByType(type: number): Task | undefined {
    const list = [...this.getTaskDataByType(type)].sort((a, b) => a.id - b.id);
    return list.find(isOpen) ?? list.at(-1);
  }

  getMainTask(): Task | undefined {
    return this.getShowTaskByType(TaskType.Main);
  }

  getSubTask(): Task | undefined {
    return this.getTaskDataByType(TaskType.Side).find(isOpen);
  }

  /** The task on the main screen. */
  getCurShowTask(): Task | undefined {
    return this.getSubTask() ?? this.getMainTask();
  }

  /** What the tables say of the side story that a task belongs to. */
  getFirstSpecialTaskConfigWithSubTask(id: number): { conditions: Condition[] } | undefined {
    const rows = Object.values(tables().TaskConfig ?? {});
    const seen = new Set<number>();
    let first = id;
    for (let before: TaskRow | undefined = this.rowOf(id); before && !seen.has(before.id); ) {
      first = before.id;
      seen.add(first);
      before = rows.find(({ nextId }) => nextId === first);
    }
    return tables().SpecialTaskConfig?.[first];
  }

  getRebateValue(): number {
    return this.rebate;
  }

  // ---- deeds

  sendTaskReward(ids: readonly number[], type: number, done?: (ids: number[]) => void): void {
    this.Rpc(RequestId.taskReward, { ids, type }, (reply: { ids: number[]; rewardInfo: { items?: Stack[] } }) => {
      if (type === TaskType.Main) flyRewards(reply.rewardInfo.items);
      registry.get('GetRewardView')?.Open(reply.rewardInfo, null, true, false);
      done?.(reply.ids);
    });
  }

  /** Shows the player where to go on with a task. */
  checkGuide(id: number): void {
    const { guide, guideValue, guideValueATest, type } = this.rowOf(id) ?? {};
    const value = registry.get('MainPanelHelper')?.isNewMainPanel() ? guideValueATest : guideValue;
    if (!value) return;
    if (guide === Guide.Jump) GameModules.JumpSystem.jumpToView(value);
    if (guide !== Guide.Point) return;
    if (type !== TaskType.Homeland) GameModules.ViewManager.closeAllPopUp();
    GameModules.GuideUtil?.Start(value);
  }
}

/** From the task on the main screen to the places where its rewards are counted. */
function flyRewards(items: readonly Stack[] = []): void {
  const panel = registry.get('MainPanelHelper')?.getView() as
    | { taskLayer?: DisplayObject; getFlyIconTarget?(item: number): DisplayObject | undefined }
    | undefined;
  for (const { id, count } of items) {
    const target = panel?.getFlyIconTarget?.(id);
    if (!panel?.taskLayer || !target) continue;
    const request = { iconName: ResDataPath.GetImgByID(id), num: count, stack: Math.min(count, MOST_ICONS) };
    FlyIconAnimHelper.onePosToOtherPos(panel.taskLayer, target, request);
  }
}
