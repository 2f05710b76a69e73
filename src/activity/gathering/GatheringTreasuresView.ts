/*
 * Joins the configured lines of the event with the player's tasks and purchases, and shows them as
 * tabs above one selected line. The window stores just the task id in `chosen` and looks the line
 * up again on each access, so new task or purchase data takes effect with the next draw. Taps
 * either change `chosen` or send a request to buy, claim or follow the task. The red point check
 * is static and reads the same data, so it works while the window is closed.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import type { Task } from '../../shop/tasks/rules';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { showPrice } from '../../ui/shop/packs';
import { progressOf, TaskStatus } from '../../ui/tasks/rules';
import { BaseActivityData } from '../base';
import { eventWindow } from '../base/eventWindow';
import { isLineBought, type LineRow, TREASURES } from './rules';

/** An active line of the event. */
interface Line {
  row: LineRow;
  task: Task;
  isBought: boolean;
}

/** Event with tasks whose large rewards require a purchase. It needs only `buyRecords`. */
export class ActivityGatheringTreasuresData extends BaseActivityData {
  override activityType = TREASURES;

  override getConfig() {
    return GameModules.Config.Activity20Config?.[this.id];
  }

  /**
   * A task id that is not in the table gives false, the same as a line that was not bought.
   */
  checkIsBuy(taskId: number): boolean {
    const row = records(this.getConfig()).find((one) => one.taskId === taskId);
    return !!row && isLineBought(row, this.buyRecords);
  }

  /** Lines whose task is active, in table order. */
  get lines(): Line[] {
    // Rows without an active task are dropped, so an index into this list can differ from the
    // index in the table.
    return records(this.getConfig()).flatMap((row) => {
      const task = GameModules.TaskModel.getActivityTaskDataById(this.id, row.taskId);
      return task ? [{ row, task, isBought: isLineBought(row, this.buyRecords) }] : [];
    });
  }
}
BaseActivityData.Type(TREASURES)(ActivityGatheringTreasuresData);

/**
 * Key of the daily record that `OnOpen` sets and `checkShowRedPoint` reads.
 */
const LOOKED = 'GatheringTreasures';
const HELP = 54;

/**
 * A finished task does not count while its line is unbought. The tab dots, the receive button and
 * the red point share this condition.
 */
const waits = ({ task, isBought }: Line): boolean => isBought && task.status === TaskStatus.Done;

/** Order: purchased ones, then completed tasks. Expired ones come last. */
const weights: Partial<Record<TaskStatus, number>> = { [TaskStatus.Done]: 2, [TaskStatus.Running]: 1 };
/**
 * Picks the line to show on opening. A bought finished line weighs 12, a bought running one 11, an
 * unbought finished one 2. On a tie the earlier line in the table wins.
 */
function firstLine(lines: readonly Line[]): number {
  const weightOf = ({ task, isBought }: Line): number => {
    const weight = weights[task.status] ?? 0;
    // Other statuses stay at 0 even when bought; without the check of `weight`, a claimed line
    // would get 10 and beat an unbought finished one.
    return weight && weight + (isBought ? 10 : 0);
  };
  const all = lines.map(weightOf);
  // For an empty list the maximum is -Infinity and `indexOf` gives -1, which is raised to 0. The
  // caller must therefore accept that no line exists at the index.
  return Math.max(0, all.indexOf(Math.max(...all)));
}

/**
 * Merges with the class below, so that the parts of the skin are typed as its fields.
 */
export interface GatheringTreasuresTab extends GatheringTreasuresTabSkin {}
export class GatheringTreasuresTab extends ItemRenderer<{ name: number; redPoint: boolean; isChosen: boolean }> {
  protected override dataChanged(): void {
    const { name, redPoint, isChosen } = this.data;
    this.currentState = isChosen ? 'chosen' : 'normal';
    this.nameLab.text = BaseView.parseName(name);
    this.dotImg.visible = redPoint;
  }
}

export interface GatheringTreasuresView extends GatheringTreasuresViewSkin {}
/** A bowl of treasures for each line: its task, and the large reward. */
export class GatheringTreasuresView extends eventWindow<ActivityGatheringTreasuresData>({
  type: TREASURES,
  events: ['Game_Task_Update', 'Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  /** Task of the displayed line. */
  private chosen = 0;

  static checkShowRedPoint(): boolean {
    const data = ActivityGatheringTreasuresData.getActivityData();
    if (!data?.getActivityTimeRemaining()) return false;
    const isOpen = data.lines.some(({ task }) => task.status !== TaskStatus.Rewarded);
    // A waiting reward shows the point at any time. The daily reminder needs at least one
    // unclaimed line and ends once the window was opened that day.
    return data.lines.some(waits) || (isOpen && GameModules.TemporaryRecordsModel.checkSameDayRecord(LOOKED));
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
    this._AddItemClick(this.tabList, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
    this._AddClick(this.goBtn, () => GameModules.TaskModel.checkGuide(this.chosen));
    this._AddClick(this.buyBtn, () => {
      // Without a selected line, or with a payment id that is missing or 0, the tap sends nothing.
      const { activityId, rechargeId } = this.line?.row ?? {};
      if (activityId && rechargeId) GameModules.ActivityModel.sendBuyItem(activityId, rechargeId);
    });
    this._AddClick(this.receiveBtn, () => {
      // The answer may arrive after another tab was chosen. The id is kept from the moment of the
      // tap, so the bowl pours only if its line is still displayed.
      const { chosen } = this;
      this.claimOne(0, chosen, 0, () => this.chosen === chosen && this.pour());
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    const lines = this.activity?.lines ?? [];
    // Must be set before a draw, which stops early when no line matches. Without lines it becomes
    // 0.
    this.chosen = lines[firstLine(lines)]?.task.id ?? 0;
    super.OnOpen(...args);
    // The record is set before the message goes out, so that a check made in response already
    // counts today's visit.
    GameModules.TemporaryRecordsModel.setSameDayRecord(LOOKED);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  private get line(): Line | undefined {
    return this.activity?.lines.find(({ task }) => task.id === this.chosen);
  }

  private choose(index: number): void {
    // The index refers to the filtered `lines`, from which the tabs are built too. An index
    // outside the list keeps the current selection.
    this.chosen = this.activity?.lines[index]?.task.id ?? this.chosen;
    this.refresh();
  }

  protected draw({ lines }: ActivityGatheringTreasuresData): void {
    this.tabList.updateData(
      lines.map((line) => ({ name: line.row.name, redPoint: waits(line), isChosen: line.task.id === this.chosen })),
    );
    const { line } = this;
    // The tabs are already updated here; without a line or a status the rest of the window stays
    // as it was.
    if (!line?.task.status) return;
    const { row, task, isBought } = line;
    const isDone = task.status >= TaskStatus.Done;
    const isOver = task.status === TaskStatus.Rewarded;
    // Set only on a change, since a refresh after a claim would otherwise cut off the pouring
    // animation.
    if (this.bowlSp.res !== row.spine) {
      this.bowlSp.res = row.spine;
      this.bowlSp.play('a_1');
    }
    this.rewardItem.data = {
      ...row.rewards[0],
      state: rewardState(waits(line), isOver),
      isShake: false,
    };
    this.worthGroup.visible = !!row.showMultiple;
    this.worthLab.text = `${row.showMultiple}%`;
    this.nameLab.text = text(row.name);
    this.descLab.textFlow = parseMarkup(text(row.desc));
    // Without a table row the target is 1, so the bar still has a valid maximum.
    const { activeId = 0, taskValue1: target = 1 } = GameModules.Config.TaskConfig?.[task.id] ?? {};
    this.bar.maximum = target;
    this.bar.setValueNow(task.progress);
    // When `progressOf` has no numbers to give, the label reads 1/1 for a finished task and 0/1
    // otherwise.
    this.barLab.text = (progressOf(activeId, task.progress, target) ?? [isDone ? 1 : 0, 1]).join('/');
    this.fullSp.visible = task.status === TaskStatus.Done;
    Util.setIncludeInLayoutVisible(this.taskGroup, !isOver);
    this.goBtn.visible = isBought && !isDone && GameModules.TaskModel.checkGuideConfig(task.id);
    // Needs `goBtn.visible` from the line above: a bought, unfinished line shows either the button
    // or this label.
    this.waitLab.visible = isBought && !isDone && !this.goBtn.visible;
    this.buyBtn.visible = !isBought && !!row.rechargeId;
    // A shop row for the payment id takes precedence; otherwise the price is set from the payment
    // id itself.
    const sold = GameModules.Config.ShopConfig?.[row.rechargeId ?? 0];
    if (sold) showPrice(this.buyBtn, sold);
    else if (row.rechargeId) this.buyBtn.setPriceById(row.rechargeId);
    this.receiveBtn.visible = waits(line);
    this.takenImg.visible = isOver;
  }

  private pour(): void {
    this.bowlSp.play('a_2', 1).add('a_1', 0);
    GameModules.SoundManager?.PlayEffect('activity_moneyTreeGain_mp3');
  }
}
