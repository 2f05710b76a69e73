/*
 * Provides the data class and the window of an event that ranks players by completed stages and
 * offers tasks beside the ranking. The data class looks up its configuration by event id and takes
 * its tasks from the shared task model. The window lists pages for tasks, ranking and rewards,
 * which read the same event data. A claim goes from the task page through the data class to the
 * task model, and its result comes back as a message that the task page listens to. The ranking
 * page asks for the ranking when it opens and fills its board when the reply arrives.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { parseMarkup } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { Task } from '../../shop/tasks/rules';
import { RankRewardPage } from '../../ui/ranks';
import { rewardRows } from '../../ui/ranks/rows';
import { TaskStatus } from '../../ui/tasks/rules';
import { type SystemPage, TabPopup } from '../../ui/window';
import { openWindow } from '../../ui/windows';
import { ActivityModel, BaseActivityData } from '../base';
import { eventPage, eventView, Guard } from '../base/eventWindow';
import type { ActivityRanking } from '../base/messages';
import { CHALLENGE, type ChallengeRow } from './rules';

const TITLE = 30033726; // 闯关榜
const TASKS = 30033727; // 任务
const RANKING = 30033725; // 排行
const REWARDS = 30020036; // 奖励
const PASSED = 30033736; // 已通过：
const HELP = 31;

/** Event with a ranking by completed stages, and tasks. `record` contains the player's number. */
export class ActivityChallengeRankData extends BaseActivityData {
  static MODULE_RANKINFO = 1;
  override activityType = CHALLENGE;

  static getFirstData = (): ActivityChallengeRankData | null => ActivityChallengeRankData.getActivityData();

  get taskType(): number {
    return ActivityModel.getActivityTaskType(this.id);
  }

  getTaskList(): Task[] {
    return GameModules.TaskModel.getTaskDataByType(this.taskType);
  }

  /**
   * Undefined if the table or its row for this event id is absent, so callers need a check.
   */
  getTaskConfig(): ChallengeRow | undefined {
    return GameModules.Config.Activity14Config?.[this.id];
  }

  getRanKRewardConfig() {
    return GameModules.Config.Activity14RankConfig?.[this.id];
  }

  /**
   * One task with the status Done is enough. An unavailable event shows no dot, even if such tasks
   * remain in the task model.
   */
  hasTaskRedPoint(): boolean {
    return this.checkActivityAvailable() && this.getTaskList().some(({ status }) => status === TaskStatus.Done);
  }

  /**
   * The message goes out only if the callback receives at least one id, so an empty claim causes
   * no update from here.
   */
  requestRecieveTaskRewards(): void {
    GameModules.TaskModel.sendAllTaskRewardByActivityId(this.id, (ids) => {
      if (ids.length) dispatch(MessageDef.ACTIVITY_CHALLENGE_RANK_TASK_UPDATE);
    });
  }
}
// Calls the decorator as a plain function when the module loads. It must come after the
// declaration, because the class itself is the argument.
BaseActivityData.Type(CHALLENGE)(ActivityChallengeRankData);

/**
 * Shared by the task page, the ranking page and the window, so a change here affects all three.
 */
const look = { type: CHALLENGE, guard: Guard.Quiet };

export interface ChallengeRankTaskView extends ChallengeRankTaskViewSkin {}
/** Tasks of the event with the player's progress. */
export class ChallengeRankTaskView extends eventPage<ActivityChallengeRankData>({
  ...look,
  events: ['ACTIVITY_CHALLENGE_RANK_TASK_UPDATE', 'CHAPTER_INFO_UPDATE'],
}) {
  static override NAME = TASKS;

  static checkShowRedPoint = (): boolean => !!ActivityChallengeRankData.getFirstData()?.hasTaskRedPoint();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buffBtn.addClickEvent(() => openWindow('LevelChallengeBuffPanel'));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'LevelChallengeBuff', this.buffBtn);
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.buffBtn.visible = !AppInfo.ckState;
    const { activity } = this;
    // The callback keeps the event data found at opening, so a claim goes to the event whose tasks
    // are listed.
    if (activity) this.tasks.show(activity.taskType, { claim: () => activity.requestRecieveTaskRewards() });
  }

  protected draw(): void {
    // The chapter id is one ahead of the last passed stage: id 51 reads row 50. Without such a row
    // the label is hidden.
    const passed = GameModules.Config.LevelConfig?.[GameModules.RaidInfoModel.getChapterInfo().id - 1];
    Util.setIncludeInLayoutVisible(this.levelLab, !!passed);
    if (passed) this.levelLab.textFlow = parseMarkup(text(PASSED) + passed.name);
  }
}

export interface ChallengeRankView extends ChallengeRankViewSkin {}
export class ChallengeRankView extends eventPage<ActivityChallengeRankData>(look) {
  static override NAME = RANKING;

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.board.scoreTitle = say('通过关卡');
    // Observe before sending the request, so that even an immediate reply is received.
    this.observe('ACTIVITY_INFO_RANK_INFO', (ranking: ActivityRanking) => this.show(ranking));
    this.operate(ActivityChallengeRankData.MODULE_RANKINFO);
  }

  /**
   * Event data alone has nothing to draw here; `show` fills the board when a ranking arrives.
   */
  protected draw(): void {}

  /** A late reply can belong to another event. */
  private show(ranking: ActivityRanking): void {
    const { activity } = this;
    if (activity && ranking.id === activity.id)
      this.board.show(ranking, { scoreOf: ({ score }) => score }, activity.getActivityRecord());
  }
}

export class ChallengeRankRewardView extends RankRewardPage {
  static override NAME = REWARDS;

  /**
   * An arrow function, so the configuration is read when the rows are needed and not when the page
   * is created.
   */
  protected override rows = () => rewardRows(ActivityChallengeRankData.getFirstData()?.getRanKRewardConfig());
}

/** Tasks and a ranking for completed stages. */
export class ChallengeRankMainView extends eventView<ActivityChallengeRankData>()(TabPopup, look) {
  static override NAME = TITLE;
  override mWindowHelpId = HELP;

  /**
   * The order here is the order of the tabs, and index 0 must stay the task page for code that
   * fetches it by position.
   */
  protected pages(): SystemPage[] {
    return [
      { page: ChallengeRankTaskView, red: 'ChallengeRankTask' },
      { page: ChallengeRankView },
      { page: ChallengeRankRewardView },
    ];
  }

  protected draw(): void {}
}
