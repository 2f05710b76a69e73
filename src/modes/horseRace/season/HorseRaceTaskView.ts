import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { tasksWait } from '../../../ui/tasks/TaskList';
import { StageType, TASKS } from '../consts';
import { HorseRaceMessageDef } from '../events';
import type { MatchInfo } from '../messages';
import { isRankedNow } from './open';

const TITLE = 20075004; // 赛季任务

export interface HorseRaceTaskView extends HorseRaceTaskViewSkin {}
/** Tasks of the season. */
export class HorseRaceTaskView extends BaseEuiView {
  static checkShowRedPoint = (): boolean => isRankedNow() && tasksWait(TASKS);

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.tasks.show(TASKS);
    this.emptyGr.visible = !GameModules.TaskModel?.getTaskDataByType(TASKS).length;
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_MATCH_INFO, ({ stage }: MatchInfo) => {
      if (stage !== StageType.STAGE_RACE_START) this.CloseSelf();
    });
  }
}
