import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { PushId, type PushOf, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { errandHeroes, helpOf } from './errands';
import { FormationKnots } from './FormationKnots';
import { type BoardTables, NONE, type Task } from './rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla/boards': BoardTables;
  }
}

/** Delay in ms after the end of an errand before it counts as finished, to allow for clock differences. */
const GRACE = 1000;
const tables = () => GameModules.Config;
const now = (): number => GameModules.GameServer.serverTimeMilli;

/** Valhalla boards: links on nodes, knots that scale the links' attributes, and errands of heroes. */
export class ValhallaFormationModel extends FormationKnots {
  protected override readonly slot = 18;
  /** Errands, which may arrive before the boards. */
  private tasks: Task[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.boards, this.onValhallaFormationInfo);
    this.regNetMsg(PushId.links, this.onValhallaFormationConnectUpdate);
    this.regNetMsg(PushId.errands, this.onTaskDailyUpdate);
    MessageCenter.ins().addListener(MessageDef.VALHALLA_FORMATION_PRELOAD_NODE, this.preloadNode, this);
  }

  /** Called after each login and when the boards are unlocked. Replaces all older data. */
  private onValhallaFormationInfo(info: PushOf<typeof PushId.boards>): void {
    this.tasks = info.tasks ?? this.tasks;
    this.info = { ...info, tasks: this.tasks };
    this.updateCheckDispatchFinishTimer();
    this.changed(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
    // The unlock request may have been lost with the connection.
    this.updateFormationUnlockState();
  }

  // ---- errands

  /** The server sends all errands again. */
  override OnSocketClose(): void {
    super.OnSocketClose();
    this.tasks = [];
  }

  /** Today's errands, and older ones in progress or unclaimed. */
  getTaskList = (): Task[] => [...this.getAllTaskData()];
  getAllTaskData = (): Task[] => (this.info ? this.tasks : []);

  getTaskDataByPos(pos: number): Task | null {
    return this.getAllTaskData().find((task) => task.pos === pos) ?? null;
  }

  private onTaskDailyUpdate({ tasks }: { tasks: Task[] }): void {
    for (const task of tasks) this.updateTask(task);
    this.updateCheckDispatchFinishTimer();
    dispatch(MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
  }

  private updateTask(task: Task): void {
    const others = this.tasks.filter(({ pos }) => pos !== task.pos);
    this.tasks = [...others, task].sort((a, b) => a.pos - b.pos);
  }

  /** Hero kind → uid of its best card. */
  getCanDispathUidMap(): Record<number, number> {
    const heroes = errandHeroes(GameModules.ValhallaModel.getValhallaList());
    return Object.fromEntries([...heroes].map(([id, { uid }]) => [id, uid]));
  }

  getSuccessRate = (hero: number, level: number): number => helpOf(tables(), hero, level);

  sendTaskStart(pos: number, heroes: number[], failed?: () => void): boolean {
    const done = (reply: { tasks: Task[] }): void => {
      this.onTaskDailyUpdate(reply);
      dispatch(MessageDef.VALHALLA_FORMATION_TASK_START);
    };
    const id = this.getTaskDataByPos(pos)?.id ?? NONE;
    return this.askOnce(RequestId.errandStart, { pos, id, members: heroes }, {}, done, failed);
  }

  sendTaskClaim(positions: number[], failed?: () => void): boolean {
    const done = (reply: { tasks: Task[]; rewardInfo: object }): void => {
      this.onTaskDailyUpdate(reply);
      GetRewardView.Open(reply.rewardInfo);
    };
    return this.askOnce(RequestId.errandClaim, { pos: positions }, {}, done, failed);
  }

  sendTaskRefresh(pos: number, failed?: () => void): boolean {
    const id = this.getTaskDataByPos(pos)?.id ?? NONE;
    return this.askPerRow(RequestId.errandRefresh, { pos, id }, {}, this.onTaskDailyUpdate, failed);
  }

  /** Notifies the windows when the next errand is finished. */
  private updateCheckDispatchFinishTimer(): void {
    TimerManager.ins().remove(this.checkDispatchFinish, this);
    const ends = this.getAllTaskData()
      .filter(({ finishTime, claimed }) => !claimed && finishTime > 0 && finishTime >= now())
      .map(({ finishTime }) => finishTime);
    if (!ends.length) return;
    TimerManager.ins().doTimer(Math.max(0, Math.min(...ends) + GRACE - now()), 1, this.checkDispatchFinish, this);
  }

  private checkDispatchFinish(): void {
    dispatch(MessageDef.VALHALLA_FORMATION_TASK_UPDATE);
    this.updateCheckDispatchFinishTimer();
  }
}
