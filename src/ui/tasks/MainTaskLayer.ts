/*
 * Fills a skin with one task, its progress and its first reward. An update message runs `init`,
 * which fetches the task, hides the component if there is nothing to show, and otherwise lets
 * `updateUI` set the text, the reward and the pulse. Entering subscribes to that message; leaving
 * unsubscribes and ends the pulse. The row lookup and the tap both read the stored task, so `init`
 * has to set it first.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, type Movement, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, Ease, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { Task, TaskRow } from '../../shop/tasks/rules';
import { TaskStatus } from './rules';
import { taskText } from './TaskRow';

/** Task types without a progress number. */
const YES_OR_NO = [7, 15];
const [GREEN, RED] = [0x0ca53b, 0xea2828];
/**
 * Label height from which a description counts as filling two lines.
 */
const TWO_LINES = 40;
const FOLLOW_THE_TASK = 30032742; // 按照任务的指引，继续前行吧
const short = (amount: number): string => CommonUtils.overLength(amount);

/**
 * Merges with the class below, which gives it the typed parts of the skin without declaring fields
 * for them.
 */
export interface MainTaskLayer extends MainTaskLayerSkin {}
/** Shows the next task of the main quest; derived classes show others. A tap leads to the task or claims its reward. */
export class MainTaskLayer extends Component {
  private task: Task | undefined;
  private pulses = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.taskGr.addClickEvent(this.onTap, this);
  }

  override onEnter(): void {
    super.onEnter();
    MessageCenter.ins().addListener(MessageDef.Game_Task_Update, this.init, this);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    // Also resets the flag, so that a reward still claimable after entering again restarts the
    // pulse.
    this.setRewardState(false);
  }

  /** The displayed task. */
  protected getTaskData(): Task | undefined {
    return GameModules.TaskModel?.getCurShowTask();
  }

  private get row(): TaskRow | undefined {
    return this.task && GameModules.TaskModel.rowOf(this.task.id);
  }

  init(): void {
    this.task = this.getTaskData();
    const { task, row } = this;
    if (task && !row) console.warn('任务配置不存在：', task.id);
    // Without a task there is no row either, so both cases hide the layer. `updateUI` relies on
    // the row and is skipped then.
    const shown = !!row && task?.status !== TaskStatus.Rewarded;
    UIUtils.setIncludeInLayoutVisible(this, shown);
    if (shown) this.updateUI(task!);
  }

  updateUI({ status, progress }: Task): void {
    const { activeId, taskValue1, textId, reward } = this.row!;
    const done = status === TaskStatus.Done;
    // Yes-or-no types ignore the stored progress: type 15 with progress 3 shows 0/1 while running
    // and 1/1 when done.
    const [reached, target] = YES_OR_NO.includes(activeId) ? [Number(done), 1] : [progress, taskValue1];
    this.newMainPanelUpdateUI(
      taskText({ textId, activeId, maxValue: taskValue1 }),
      `（${short(reached)}/${short(target)}）`,
      done,
    );
    const [gift] = reward;
    this.rewardIcon.source = gift ? ResDataPath.GetImgByID(gift.id) : null;
    this.rewardCntLab.text = gift ? CommonUtils.overLength(gift.count) : '';
    this.setRewardState(done);
  }

  /** Adds the progress after the description, or below it if the description is short. */
  protected newMainPanelUpdateUI(text: string, progress: string, done: boolean): void {
    const label = this.descLab;
    label.text = text;
    // Measures the new text now, because the height read next could otherwise still be that of the
    // previous text.
    label.validateNow();
    const line = label.height < TWO_LINES ? '\n' : '';
    const textColor = done ? GREEN : RED;
    label.textFlow = [{ text }, { text: line + progress, style: { textColor } }];
  }

  /** Pulses while the reward is claimable. */
  setRewardState(waits: boolean): void {
    this.rewardSp.visible = waits;
    // Keeps repeated updates from restarting a running pulse. The visibility is set before this
    // check, since the flag starts as false and a first call with false would return without
    // hiding anything.
    if (waits === this.pulses) return;
    this.pulses = waits;
    Tween.removeTweens(this.rewardShowGr);
    // A removed tween can leave the group at a size between two steps.
    Object.assign(this.rewardShowGr, scale(1));
    if (!waits) return;
    const beckoning: Movement[] = [
      [2, scale(0.9)],
      [2, scale(1.2)],
      [4, scale(1.3), Ease.quadInOut],
      [3, scale(0.7), Ease.sineOut],
      [4, scale(1.1), Ease.sineOut],
      [10, scale(1), Ease.sineOut],
      [20],
    ];
    chain(this.rewardShowGr, beckoning, true);
  }

  private onTap(): void {
    const { TaskModel } = GameModules;
    // Without a task the status is undefined, which matches neither case below, so the tap does
    // nothing.
    const { id = 0, type = 0, status } = this.task ?? {};
    if (status === TaskStatus.Done) TaskModel.sendTaskReward([id], type);
    if (status !== TaskStatus.Running) return;
    TaskModel.checkGuide(id);
    if (AppInfo.ckState) tip(FOLLOW_THE_TASK);
  }
}
