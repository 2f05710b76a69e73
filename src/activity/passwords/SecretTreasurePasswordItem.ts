/*
 * Builds the rows of the main window's password list and draws them. `rowsOf` joins the state of
 * each task, its configuration and the player's password into one flat row, and the item derives
 * the visibility of its controls from that row alone. Taps lead on to the password input, to the
 * list of players with the same password or to the guide of the task.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import type { Task } from '../../shop/tasks/rules';
import { progressOf, TaskStatus } from '../../ui/tasks/rules';
import { taskText } from '../../ui/tasks/TaskRow';
import { openWindow } from '../../ui/windows';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { showPassword } from './digits';
import { SecretTreasureForecastListView } from './SecretTreasureForecastListView';
import { SecretTreasureInputPassword } from './SecretTreasureInputPassword';

const SAME = 30033891; // 同号{0}人

export interface PasswordRow {
  day: number;
  /**
   * 0 while the player has written none for this task.
   */
  password: number;
  /**
   * The task is completed and its day is unlocked; both are needed before a password can be
   * entered.
   */
  taskWin: boolean;
  taskData: Task;
  /** Number of other players with the same password. */
  number: number;
  /**
   * Target of the task, used both in its text and as the upper limit of the progress shown.
   */
  maxValue: number;
  taskName: string;
  /**
   * True once the current day is past this one. From then on the row shows results instead of
   * input.
   */
  isEnd: boolean;
  /** Prize class; 0 if not known yet. */
  reward: number;
  activeId: number;
}

/** Rows of a day, one per task. */
export const rowsOf = (data: ActivitySecretTreasureData, day: number): PasswordRow[] =>
  data.getTaskList(day).flatMap((id): PasswordRow[] => {
    const taskData = GameModules.TaskModel.getActivityTaskDataById(data.id, id);
    const config = GameModules.Config.TaskConfig?.[id];
    // An empty array makes `flatMap` drop the task, so tasks without state or configuration leave
    // no gap in the list.
    if (!taskData || !config) return [];
    // Needed twice below: as a field of the row and to look up the prize class. The count of equal
    // passwords includes the player, so 1 is subtracted there: a count of 3 means 2 others.
    const password = data.getPassword(day, id);
    return [
      {
        day,
        password,
        taskWin: taskData.status >= TaskStatus.Done && data.checkIsUnLock(day),
        taskData,
        number: data.getSomePasswordcount(day, id) - 1,
        maxValue: config.taskValue1,
        taskName: taskText({ ...config, maxValue: config.taskValue1 }),
        isEnd: data.curDay > day,
        reward: data.getMyRankRecordQuality(day, password),
        activeId: config.activeId,
      },
    ];
  });

export interface SecretTreasurePasswordItem extends SecretTreasurePasswordItemSkin {}
/** A task and the password that it allows. */
export class SecretTreasurePasswordItem extends ItemRenderer<PasswordRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Makes a click handler for a window. It reads the row at the time of the tap, so it uses the
    // current data even if the item has been given another row since.
    const open = (window: typeof SecretTreasureInputPassword | typeof SecretTreasureForecastListView) => (): void => {
      openWindow(window, this.data.day, this.data.taskData.id);
    };
    this.enterBtn.addClickEvent(open(SecretTreasureInputPassword), this);
    const listOthers = open(SecretTreasureForecastListView);
    this.sameBtn.addClickEvent(() => this.data.number > 0 && listOthers());
    this.goBtn.addClickEvent(() => GameModules.TaskModel.checkGuide(this.data.taskData.id));
  }

  protected override dataChanged(): void {
    const { password, taskWin, taskData, number, maxValue, taskName, isEnd, reward, activeId } = this.data;
    this.taskGr.visible = !taskWin;
    this.passwordGr.visible = taskWin;
    this.resultGr.visible = isEnd;
    this.inputGr.visible = !isEnd;
    this.goBtn.visible = !isEnd && !taskWin && GameModules.TaskModel.checkGuideConfig(taskData.id);
    // A written password cannot be replaced from here: the button disappears as soon as there is
    // one.
    this.enterBtn.visible = taskWin && !password;
    this.doneImg.visible = !!password;
    this.sameBtn.visible = number > 0;
    this.sameBtn.label = text(SAME, number);
    // For a past day, an unfinished task is marked as undone, a finished one without a password as
    // expired, and one with a password shows its prize class and the number of equal ones.
    this.undoneLab.visible = isEnd && !taskWin;
    this.expiredLab.visible = isEnd && taskWin && !password;
    this.tierImg.visible = this.sameLab.visible = isEnd && !!password;
    // While the prize class is 0 the image has no source.
    this.tierImg.source = reward ? `ui_tjzb_txt_baowu${reward}` : '';
    // A count of 0 gives -1 others, which must not be displayed.
    this.sameLab.text = text(SAME, Math.max(number, 0));
    showPassword(this.digitList, password);
    this.nameLab.textFlow = parseMarkup(taskName);
    // Progress beyond the target is cut off: 600 of 300 counts as 300. If `progressOf` returns
    // nothing, the label reads (0/1).
    const [done, of] = progressOf(activeId, Math.min(taskData.progress, maxValue), maxValue) ?? [0, 1];
    this.progressLab.text = `(${done}/${of})`;
  }
}
