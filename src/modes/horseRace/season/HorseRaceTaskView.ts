/*
 * Lists the season's tasks and claims their rewards. The config names the task ids, the task model
 * supplies their state, and the list is built from the types of these tasks and then narrowed to
 * the ids again. The window closes when a match update reports another stage than the ranked one.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { TaskStatus } from '../../../ui/tasks/rules';
import { StageType } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { MatchInfo } from '../messages';
import { isRankedNow } from './open';

const TITLE = 20075004; // 赛季任务

const taskIds = (): readonly number[] => GameModules.Config.HorseRaceBaseConfig?.taskIds ?? [];
/** The player's tasks of the season. */
const seasonTasks = () =>
  taskIds().flatMap((id) => {
    // Ids unknown to the task model are dropped.
    const task = GameModules.TaskModel?.getTaskDataById(id);
    return task ? [task] : [];
  });

/** Claims all rewards of the season. Other tasks may have the same types. */
function claim(): void {
  const done = seasonTasks().filter(({ status }) => status === TaskStatus.Done);
  // Sends one request per type, with just the season's ids: the done tasks 1 of type 7 and 2 of
  // type 8 give `[1]` with 7 and `[2]` with 8.
  for (const type of new Set(done.map((task) => task.type))) {
    const ids = done.flatMap((task) => (task.type === type ? [task.id] : []));
    GameModules.TaskModel.sendTaskReward(ids, type);
  }
}

export interface HorseRaceTaskView extends HorseRaceTaskViewSkin {}
/** Tasks of the season. */
export class HorseRaceTaskView extends BaseEuiView {
  static checkShowRedPoint = (): boolean =>
    isRankedNow() && seasonTasks().some(({ status }) => status === TaskStatus.Done);

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    const ids = taskIds();
    const types = new Set(seasonTasks().map(({ type }) => type));
    // The list is given types, so `pick` has to remove foreign tasks that share a type.
    this.tasks.show([...types], { pick: (tasks) => tasks.filter(({ id }) => ids.includes(id)), claim });
    this.emptyGr.visible = !types.size;
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, ({ stage }: MatchInfo) => {
      if (stage !== StageType.STAGE_RACE_START) this.CloseSelf();
    });
  }
}
