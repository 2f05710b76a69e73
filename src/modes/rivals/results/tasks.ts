/*
 * Fills the task window of the rival event, whose two tabs share one list view and differ in the
 * tag that selects configuration rows and task data. Opening a tab and updates of the event run
 * the same rebuild, which joins the task states of the event model with their rows. A claim passes
 * on the tag, without a task id. The red points need a finished task, an unlocked map and an open
 * event.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseView } from '../../../core/view/BaseView';
import { TaskRow } from '../../../ui/tasks';
import { taskSort } from '../../../ui/tasks/rules';
import { type PageClass, type SystemPage, TabPopup } from '../../../ui/window';
import { RivalTaskStatus } from '../event/CrossRivalModel';

const [PERSONAL, CAMP] = [1, 2];
const event = () => GameModules.CrossRivalModel;

/** A task of the event. */
export class CrossRivalTaskItem extends TaskRow {
  protected override readonly showsReward = true;
}

export interface CrossRivalPersonalTaskPanel extends CrossRivalTaskPageSkin {}
/** The player's own tasks. */
export class CrossRivalPersonalTaskPanel extends BaseView {
  static override NAME = 30104059; // 个人任务
  protected readonly tag: number = PERSONAL;

  constructor() {
    super();
    this.skinName = 'CrossRivalTaskPageSkin';
  }

  protected override OnOpen(): void {
    // The camp's score also changes with the event's data.
    for (const event of [MessageDef.CROSS_RIVAL_TASK_UPDATE, MessageDef.CROSS_RIVAL_INFO_UPDATE])
      this.observe(event, () => this.showTasks());
    this.showTasks();
  }

  private showTasks(): void {
    const rows = GameModules.Config.CrossRivalTaskConfig?.[this.tag] ?? {};
    const tasks = event()
      .getTaskDataList(this.tag)
      .sort(taskSort)
      .flatMap(({ id, progress, status }) => {
        // A task without a configuration row disappears from the list, because flatMap turns the
        // empty array into no entry.
        const row = rows[id];
        if (!row) return [];
        const { textId, reward: rewards, activeId, taskValue1: maxValue } = row;
        const claim = () => event().sendTaskReward(this.tag);
        return [{ id, progress, status, textId, rewards, activeId, maxValue, claim }];
      });
    this.list.updateData(tasks);
    this.emptyGroup.visible = !tasks.length;
  }
}

/** Tasks of the whole camp. */
export class CrossRivalCampTaskPanel extends CrossRivalPersonalTaskPanel {
  static override NAME = 30104060; // 阵营任务
  /**
   * Set after the base constructor has run, so that constructor still sees PERSONAL; showTasks
   * must therefore not be called from there.
   */
  protected override readonly tag = CAMP;
}

export class CrossRivalTaskMainWin extends TabPopup {
  static checkShowRedPoint(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(System.RivalMap) && event().checkActivityIsOpen();
  }

  /**
   * One Finished task among several is enough. With the event closed, the task list is not even
   * requested.
   */
  private static waits(tag: number): boolean {
    return (
      CrossRivalTaskMainWin.checkShowRedPoint() &&
      event()
        .getTaskDataList(tag)
        .some(({ status }) => status === RivalTaskStatus.Finished)
    );
  }

  static checkShowRedPoint_1 = (): boolean => CrossRivalTaskMainWin.waits(PERSONAL);
  static checkShowRedPoint_2 = (): boolean => CrossRivalTaskMainWin.waits(CAMP);

  protected override pages(): SystemPage[] {
    return [
      { page: CrossRivalPersonalTaskPanel, type: 1, red: 'CrossRivalTaskTab_1' },
      { page: CrossRivalCampTaskPanel, type: 2, red: 'CrossRivalTaskTab_2' },
    ];
  }

  /** Opens a page by its number, starting with 1, or by its class. */
  protected override OnOpen(wanted?: number | PageClass): void {
    // A number or page class passes through unchanged; without either, page 1 with the personal
    // tasks opens.
    super.OnOpen(wanted ?? 1);
  }
}
