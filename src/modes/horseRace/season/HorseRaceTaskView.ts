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
    const task = GameModules.TaskModel?.getTaskDataById(id);
    return task ? [task] : [];
  });

export interface HorseRaceTaskView extends HorseRaceTaskViewSkin {}
/** Tasks of the season. */
export class HorseRaceTaskView extends BaseEuiView {
  static checkShowRedPoint = (): boolean =>
    isRankedNow() && seasonTasks().some(({ status }) => status === TaskStatus.Done);

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    const [first] = seasonTasks();
    const ids = taskIds();
    if (first) this.tasks.show(first.type, { pick: (tasks) => tasks.filter(({ id }) => ids.includes(id)) });
    this.emptyGr.visible = !first;
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, ({ stage }: MatchInfo) => {
      if (stage !== StageType.STAGE_RACE_START) this.CloseSelf();
    });
  }
}
