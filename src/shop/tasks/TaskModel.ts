/*
 * Keeps the player's tasks by type, answers questions about them, claims their rewards and starts
 * their tutorials. Login data fills the lists through initData, and later pushes replace or add
 * single tasks in the same lists and then notify the views. Claims go out through sendTaskReward,
 * which remembers pending ids so that a repeated tap sends nothing twice. Config rows are grouped
 * by type in Init and are separate from the player's own tasks. Pushes that come before initData
 * are dropped.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import type { DisplayObject } from '../../engine';
import { TTReport } from '../../launcher/host/TTReport';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import { isStageFull } from '../../role/realm/breakthrough';
import type { Stack } from '../../ui/rows';
import { GameUtil } from '../../ui/values/GameUtil';
import {
  ACTIVITY_TASK_MARK,
  getFirstSpecialTaskConfigWithSubTask,
  type Task,
  TaskGuide,
  type TaskRow,
  TaskStatus,
  TaskType,
  taskSort,
} from './rules';

const SYSTEMS_WAIT_FOR_TASKS = 2;
const MOST_ICONS = 5;
const DAYS_REPORTED = 2;
const EVENT_TASKS = 6;
/** The last task before the first stage of the ascent. */
const ASCENT = { task: 10020, guide: 1004, newGuide: 11004 };
/** Types of tasks that can start with a guide. */
const GUIDED = [TaskType.Main, TaskType.Side, TaskType.Homeland];

/**
 * A claimed task is not open, so the lists move on to the next one once its reward is taken.
 */
const isOpen = ({ status }: Task): boolean => status === TaskStatus.Running || status === TaskStatus.Done;
const isNewPanel = (): boolean => !!registry.get('MainPanelHelper')?.isNewMainPanel();
const ascentGuide = (): number => (isNewPanel() ? ASCENT.newGuide : ASCENT.guide);

/** All task lists of the player. The server sends the changes. */
export class TaskModel extends BaseSystem {
  static getFirstSpecialTaskConfigWithSubTask = getFirstSpecialTaskConfigWithSubTask;
  /**
   * Undefined until the login data arrives, which onTaskUpdate uses to tell an early push from an
   * empty list.
   */
  private tasks: Record<number, Task[]> | undefined;
  /** Daily point thresholds with a claimed reward. */
  private taken: number[] = [];
  /**
   * Zero means that there is nothing to claim. It returns to zero after a reply, whether granted
   * or refused.
   */
  private rebate = 0;
  /** Tasks with a pending claim. */
  private readonly claiming = new Set<number>();
  private readonly rows = new Map<number, TaskRow[]>();

  constructor() {
    super();
    this.regNetMsg(PushId.task, this.onTaskUpdate);
    MessageCenter.ins().addListener(MessageDef.REALM_GO_THROUGHT, this.firstRealmGuide, this);
  }

  override Init(): void {
    // Without this, a second Init would append the same rows again to the lists of the first.
    this.rows.clear();
    for (const row of records(GameModules.Config.TaskConfig))
      this.rows.set(row.type, [...this.getTaskCfgList(row.type), row]);
  }

  /**
   * Keeps the given map itself, not a copy, and onTaskUpdate then edits it in place.
   */
  initData({ tasksMap }: { tasksMap: Record<number, Task[]> }): void {
    this.tasks = tasksMap;
  }

  initActivityData(info: { dailyRewardRecords?: number[]; rebateValue?: number }): void {
    this.taken = info.dailyRewardRecords ?? [];
    this.rebate = info.rebateValue ?? 0;
  }

  updateActivityData(records?: number[]): void {
    this.taken = records ?? [];
  }

  private onTaskUpdate({ task }: { task: Task }): void {
    if (!this.tasks) return;
    const list = this.getTaskDataByType(task.type);
    // For a type without tasks, getTaskDataByType returns a new empty array that belongs to
    // nothing. Storing it here keeps the task pushed below.
    this.tasks[task.type] = list;
    const at = list.findIndex(({ id }) => id === task.id);
    if (at < 0) list.push(task);
    else list[at] = task;
    const bus = MessageCenter.ins();
    bus.dispatch(MessageDef.Game_Task_Update);
    // Views can listen to all changes or, with the type appended to the name, to one type. The
    // lists are already up to date when either message goes out.
    bus.dispatch(`${MessageDef.Game_Task_Update}${task.type}`);
    this.checkShowTaskcompleteTip(task);
    if (task.type === TaskType.Main || task.type === TaskType.Side)
      GameModules.UnlockSystem.sendConditionSystems(SYSTEMS_WAIT_FOR_TASKS);
    // Taken from the config row, not from the pushed task. A task without a row gets 0, which is
    // not in GUIDED, so no tutorial is checked.
    const type = this.rowOf(task.id)?.type ?? 0;
    // A tutorial may start when a task first appears in its list, not when its progress or status
    // changes later.
    if (at < 0 && GUIDED.includes(type)) GameModules.GuideUtil?.taskGuideCheck(type);
  }

  /** Shows a message when a task of an event is completed. */
  checkShowTaskcompleteTip({ id, type, status }: Task): void {
    if (status !== TaskStatus.Done) return;
    const event = GameModules.ActivityModel?.getFirstAvailableActivityByType(EVENT_TASKS)?.id ?? 0;
    // Tasks of an activity are listed under its id combined with the mark by a bitwise or, so the
    // same combination has to be built for the comparison.
    if (type === (event | ACTIVITY_TASK_MARK)) GameModules.UserTips?.showTaskComplete(id, type);
  }

  // ---- queries

  rowOf(id: number): TaskRow | undefined {
    return GameModules.Config.TaskConfig?.[id];
  }

  getTaskCfgList(type: number): TaskRow[] {
    return this.rows.get(type) ?? [];
  }

  /** Returns the stored list, or a sorted copy. */
  getTaskDataByType(type: number, isSorted = false): Task[] {
    // Unsorted callers get the live list, so sorting or changing it would alter the model.
    // onTaskUpdate depends on this to edit the list in place.
    const list = this.tasks?.[type] ?? [];
    return isSorted ? [...list].sort(taskSort) : list;
  }

  getTaskDataById(id: number): Task | undefined {
    // The list is found through the config row, so an id without a row is searched under type 0.
    // For tasks in an activity's marked list, use getActivityTaskDataById.
    return this.getTaskDataByType(this.rowOf(id)?.type ?? 0).find((task) => task.id === id);
  }

  getActivityTaskDataById(activity: number, id: number): Task | undefined {
    return this.getTaskDataByType(activity | ACTIVITY_TASK_MARK).find((task) => task.id === id);
  }

  getCompletedTaskInfos(type: number): number[] {
    const done = this.getTaskDataByType(type).filter(({ status }) => status === TaskStatus.Done);
    return done.map(({ id }) => id);
  }

  /** Whether a task is completed, including claimed ones. */
  checkTaskWinById(id: number): boolean {
    // Relies on status values that rise from running through done to claimed. An unknown task
    // counts as running and gives false.
    return (this.getTaskDataById(id)?.status ?? TaskStatus.Running) >= TaskStatus.Done;
  }

  /** First unfinished task, or the last one. */
  getShowTaskByType(type: number): Task | undefined {
    // Sorts a copy by id to leave the stored order alone. With task 3 claimed and task 4 running
    // it returns 4; with both claimed it returns 4 as the last one; an empty list gives undefined.
    const list = [...this.getTaskDataByType(type)].sort((a, b) => a.id - b.id);
    return list.find(isOpen) ?? list.at(-1);
  }

  getMainTask(): Task | undefined {
    return this.getShowTaskByType(TaskType.Main);
  }

  getSubTask(): Task | undefined {
    // Has no fallback to a finished task, unlike the main task. Once no side task is open,
    // getCurShowTask therefore falls through to the main task.
    return this.getTaskDataByType(TaskType.Side).find(isOpen);
  }

  /** The task on the main screen. */
  getCurShowTask(): Task | undefined {
    return this.getSubTask() ?? this.getMainTask();
  }

  checkDailyActivityRewardReceive(threshold: number): boolean {
    return this.taken.includes(threshold);
  }

  getRebateValue(): number {
    return this.rebate;
  }

  // ---- rewards

  sendTaskReward(ids: readonly number[], type: number, done?: (ids: number[]) => void): void {
    // Drops ids whose claim is still running. For ids 7 and 8 with 7 pending, the request carries
    // just 8.
    const wanted = ids.filter((id) => !this.claiming.has(id));
    if (!wanted.length) return;
    for (const id of wanted) this.claiming.add(id);
    // Runs on the reply and is also handed to ask as its last callback. An id left in the set
    // could not be claimed again during this session.
    const release = (): void => {
      for (const id of wanted) this.claiming.delete(id);
    };
    const rewarded = (reply: ReplyOf<typeof RequestId.taskReward>): void => {
      release();
      if (type === TaskType.Main) {
        flyRewards(reply.rewardInfo.items);
        // If several tasks were claimed together, the report names just the first id of the reply.
        if (reply.ids.length && !GameUtil.checkIsOverCreateRoleTime(DAYS_REPORTED))
          TTReport.getInstance().report('quest', { quest_type: '0', quest_id: String(reply.ids[0] || '') });
      }
      registry.get('GetRewardView')?.Open(reply.rewardInfo, null, true, false);
      done?.(reply.ids);
    };
    this.ask(RequestId.taskReward, { ids: wanted, type }, null, rewarded, release);
  }

  sendAllTaskRewardByActivityId(activity: number, done?: (ids: number[]) => void): void {
    const type = activity | ACTIVITY_TASK_MARK;
    // An activity without completed tasks gives an empty list, and sendTaskReward then sends no
    // request and does not call done.
    this.sendTaskReward(this.getCompletedTaskInfos(type), type, done);
  }

  /** Claims rewards for daily points. */
  sendActivityDailyReward(thresholds: readonly number[]): void {
    this.askOnce(RequestId.activityDailyReward, { aps: thresholds }, null, (reply) => {
      // Records the thresholds that the server confirms, or those sent if the reply names none.
      // This must come before the update message, because its listeners read the list.
      this.taken.push(...(reply.aps ?? thresholds));
      registry.get('GetRewardView')?.Open(reply.rewardInfo);
      dispatch(MessageDef.Daily_Task_Activity_Reward_Update);
    });
  }

  /** Claims the operator's refund for returning players. A refused one is gone, unless the server offers it again at the next login. */
  sendGetRebate(): void {
    if (this.rebate <= 0) return;
    this.askOnce(RequestId.activityRebate, {}, null, (reply) => {
      if (reply.result) tip(say('领取失败，可在下次登录后重试'));
      else registry.get('GetRewardView')?.Open(reply.rewardInfo);
      this.rebate = 0;
      dispatch(MessageDef.ACTIVITY_REBATE_UPDATE);
    });
  }

  // ---- guides

  private guideOf(id: number): number {
    // The two panel layouts have separate tutorial values. A missing row, a missing guide kind or
    // a missing value all end as 0, meaning no tutorial.
    const { guide, guideValue, guideValueATest } = this.rowOf(id) ?? {};
    return (guide && (isNewPanel() ? guideValueATest : guideValue)) || 0;
  }

  /** Whether a tutorial exists for the task. */
  checkGuideConfig(id: number): boolean {
    return this.guideOf(id) !== 0;
  }

  checkGuide(id: number): void {
    const { guide, type, needsBreakthrough } = this.rowOf(id) ?? {};
    const value = this.guideOf(id);
    if (!value) return;
    if (guide === TaskGuide.Jump) {
      // GuideUtil hears of the opened task before the jump changes the view.
      GameModules.GuideUtil?.onTaskOpened(id);
      GameModules.JumpSystem.jumpToView(value);
    }
    if (guide !== TaskGuide.Point) return;
    // Open popups are closed first, except for homeland tasks, which keep theirs.
    if (type !== TaskType.Homeland) GameModules.ViewManager.closeAllPopUp();
    // While the stage is full, a task that needs a breakthrough gets the ascent tutorial instead
    // of its own.
    GameModules.GuideUtil?.explain(needsBreakthrough && isStageFull() ? ascentGuide() : value, id);
  }

  private firstRealmGuide(isReady: boolean): void {
    const task = isReady && this.getCurShowTask();
    // The event concerns any breakthrough, but the tutorial starts just while the ascent task is
    // the one shown and its row asks for the pointing hand.
    if (!task || task.id !== ASCENT.task || this.rowOf(task.id)?.guide !== TaskGuide.Point) return;
    if (this.guideOf(task.id) > 0) GameModules.GuideUtil?.Start(ascentGuide());
  }
}

/** Animates rewards from the task on the main screen to their counters. */
function flyRewards(items: readonly Stack[] = []): void {
  const panel = registry.get('MainPanelHelper')?.getView() as
    | { taskLayer?: DisplayObject; getFlyIconTarget?(item: number): DisplayObject | undefined }
    | undefined;
  // Without a task layer there is no starting point, so neither icons nor sound are played.
  if (!panel?.taskLayer) return;
  for (const { id, count } of items) {
    const target = panel.getFlyIconTarget?.(id);
    // The full amount is passed on, but the number of icons is capped: a count of 12 flies as 5
    // icons, a count of 3 as 3.
    const request = { iconName: ResDataPath.GetImgByID(id), num: count, stack: Math.min(count, MOST_ICONS) };
    if (target) FlyIconAnimHelper.onePosToOtherPos(panel.taskLayer, target, request);
  }
  GameModules.SoundManager?.PlayEffect('effect_getRewards_mp3');
}
