/*
 * Shows the task list of the team fight and tells whether its entry needs a red point. The shared
 * task list does the drawing; this code supplies the row type, the texts and the group of tasks.
 */
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { TaskRow } from '../../../ui/tasks';
import { tasksWait } from '../../../ui/tasks/TaskList';
import { TASKS } from './rules';

const TITLE = 30094026; // 大战任务
const SAYS = 30094016; // 完成任务，领取妖灵令和培养妖灵的材料

/** A task of the team fight. */
export class TeamFightTaskItem extends TaskRow {
  protected override readonly showsReward = true;
}

export interface TeamFightTaskPanel extends TeamFightTaskPanelSkin {}
/** Tasks of the team fight. */
export class TeamFightTaskPanel extends BaseEuiView {
  /**
   * Static, so it can be asked while the window is closed. A locked mode gives false without
   * looking at the tasks.
   */
  static checkShowRedPoint = (): boolean =>
    GameModules.UnlockSystem.isSystemUnlock(System.TeamFight) && tasksWait(TASKS);

  protected override initUI(): void {
    // The row type is set before `show` fills the list.
    this.tasks.list.itemRenderer = TeamFightTaskItem;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.descLabel.textFlow = parseMarkup(text(SAYS));
    this.tasks.show(TASKS);
  }
}
