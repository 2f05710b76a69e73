/*
 * Lists the errands and decides when the feature shows a red mark. Every update takes the model's
 * tasks, sorts them, adds the probability of the heroes involved and hands the result to the rows.
 * Updates come from opening the window, from the errand message, which rows also send when a
 * countdown ends, and from the daily timer. Opening the list also records the available errands as
 * seen, which turns off that part of the red mark.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress';
import type { Task } from '../boards/rules';
import { chanceOf, type Helper, isDone, stateOf, TaskState } from './choosing';
import { helpers } from './team';
import type { ErrandData, ValhallaFormationMakeItem } from './ValhallaFormationMakeItem';

const TITLE = 30036107; // 派遣委托
const EXPLAINED = 30036111; // 派英灵完成委托，带回阵纹和材料。委托每日更新，未领取的会保留。
/** Key that marks the current errands as seen. */
export const READ = 'ValhallaFormationMakeReadRed';

const model = () => GameModules.ValhallaFormationModel;
const now = (): number => GameModules.GameServer.serverTimeMilli;
/**
 * An errand gets members when it is sent, so an empty list means it can still be sent or replaced.
 */
const isFree = ({ members }: Task): boolean => !members.length;

/** Order: claimable, available, in progress, finished. */
function inOrder(tasks: readonly Task[]): Task[] {
  // One time for the whole sort, so that an errand cannot change its place between two
  // comparisons.
  const time = now();
  const place = (task: Task): number =>
    [TaskState.Finished, TaskState.Waiting, TaskState.Running, TaskState.Claimed].indexOf(stateOf(task, time));
  // Sorts a copy, because sorting in place would reorder the model's own list. Within the same
  // state the higher position comes first, such as 4 before 3.
  return [...tasks].sort((a, b) => place(a) - place(b) || b.pos - a.pos);
}

/** For started errands, calculates the probability with the heroes already sent. */
function dataOf(task: Task, heroes: readonly Helper[]): ErrandData {
  const row = GameModules.Config.ValhallaFormationTaskConfig?.[task.id];
  // A waiting errand has no members, so its probability is just `baseSuccess`.
  const members = heroes.filter(({ id }) => task.members.includes(id));
  return {
    task,
    canRefresh: isFree(task),
    canDispatch: isFree(task),
    successRate: row ? chanceOf(row, members) : 0,
  };
}

export interface ValhallaFormationMakeView extends ValhallaFormationMakeViewSkin {}
/** Today's errands. */
export class ValhallaFormationMakeView extends BaseEuiView {
  /**
   * Only an explicit `false` suppresses the tip; any other argument counts as true. Without a
   * model the result is false.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return !!model()?.isUnlockFormation(showTip !== false);
  }

  /**
   * The check of openCheck must come first, since the later `model()` calls rely on the model
   * being there.
   */
  static checkCanDispatchRed(): boolean {
    return (
      ValhallaFormationMakeView.openCheck(false) &&
      !GameModules.TemporaryRecordsModel.checkLoginRecord(READ) &&
      model().getTaskList().some(isFree)
    );
  }

  /**
   * Available errands count until the list has been opened, but claimable ones count until they
   * are claimed.
   */
  static checkRedPoint(): boolean {
    return (
      ValhallaFormationMakeView.checkCanDispatchRed() ||
      (ValhallaFormationMakeView.openCheck(false) &&
        model()
          .getTaskList()
          .some((task) => isDone(task, now())))
    );
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.descLab.textFlow = parseMarkup(text(EXPLAINED));
    const [cost] = GameModules.Config.ValhallaFormationBaseConfig?.taskRefreshCosts ?? [];
    this.commonWin.currencyItemList.updateData(cost ? [{ itemId: cost.id }] : []);
    this.observe(MessageDef.VALHALLA_FORMATION_TASK_UPDATE, this.updateUI);
    this.countDown();
    this.updateUI();
    // Recorded only if an unseen errand is available. If all have been sent, the record stays
    // unset.
    if (ValhallaFormationMakeView.checkCanDispatchRed()) GameModules.TemporaryRecordsModel.setLoginRecord(READ, true);
  }

  /** Counts down to midnight in UTC+8, repeatedly. */
  private countDown(): void {
    this.timeLab.SetCallbackFunc(() => {
      this.countDown();
      this.updateUI();
    });
    // The extra millisecond moves the target past the end of the day, so that the restart in the
    // callback finds the next day's end and not the same one again.
    this.timeLab.SetEndMilliTime(DateUtils.getGMT8TodayEndTime(now()) + 1, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }

  private updateUI(): void {
    const heroes = helpers();
    const tasks = inOrder(model().getTaskList());
    this.list.replaceRows(
      tasks.map((task) => dataOf(task, heroes)),
      ({ task }) => task.id,
    );
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Claimable errands are sorted first, then available ones, so the first row is the one to
    // point at. An empty list gives undefined targets.
    const first = this.list.getElementAt(0) as ValhallaFormationMakeItem | undefined;
    return { 1: first?.btnDispatch, 2: first?.btnReceive };
  }
}
