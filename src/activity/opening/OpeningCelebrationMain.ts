/*
 * Builds the event's window with its tabs, and the task page that earns the points. The task page
 * gives the shared task list functions for rewards and tags, and dispatches FLY when a reward is
 * claimed. The window observes the same key and lets point icons fly, so the page needs no
 * reference to the window. The number in the window is the points still to be spent, not the
 * total.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { chain } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Ease } from '../../engine';
import { tasksWait } from '../../ui/tasks/TaskList';
import { type SystemPage, TabPopup } from '../../ui/window';
import { ActivityModel } from '../base';
import { eventPage, eventView } from '../base/eventWindow';
import { ActivityCarnivalData } from './ActivityCarnivalData';
import { OpeningCelebrationExchange } from './OpeningCelebrationExchange';
import { OpeningCelebrationShop } from './OpeningCelebrationShop';
import { OPENING, POINTS } from './rules';

const TASKS = 30033522; // 任务
const HELP = 56;
const DAILY = 1;
const ICONS = 10;
/**
 * The event type is part of the key, so the message is told apart from those of other activity
 * types.
 */
const FLY = `${MessageDef.ACTIVITY_FLY_ICON}${OPENING}`;

export interface OpeningCelebrationTask extends OpeningCelebrationTaskPanelSkin {}
/** One-time and daily tasks. */
export class OpeningCelebrationTask extends eventPage<ActivityCarnivalData>({ type: OPENING }) {
  static override NAME = TASKS;

  static checkShowRedPoint(): boolean {
    const data = ActivityCarnivalData.getRunning();
    // getRunning returns null once no time is left, so finished tasks no longer raise a red point
    // after the end.
    return !!data && tasksWait(ActivityModel.getActivityTaskType(data.id));
  }

  constructor() {
    super();
    this.skinName = 'OpeningCelebrationTaskPanelSkin';
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { activity } = this;
    if (!activity) return;
    // Points are looked up by task id; a task without a row here is shown with 0 points.
    const scores = GameModules.Config.Activity5ScoreConfig?.[activity.id] ?? {};
    this.tasks.show(ActivityModel.getActivityTaskType(activity.id), {
      rewardsOf: (id) => [{ id: POINTS, count: scores[id]?.score ?? 0 }],
      tagOf: (id) => (GameModules.Config.TaskConfig?.[id]?.updateCycle === DAILY ? say('每日') : ''),
      claimed: () => dispatch(FLY),
    });
  }

  protected draw(): void {}
}

export interface OpeningCelebrationMain extends Omit<OpeningCelebrationMainSkin, 'commonWin'> {}
/** The opening celebration of a server: tasks give points, which can be exchanged for items. */
export class OpeningCelebrationMain extends eventView<ActivityCarnivalData>()(TabPopup, { type: OPENING }) {
  protected override initUI(): void {
    super.initUI();
    this.mWindowHelpId = HELP;
  }

  /**
   * The order sets the tab index, so the shop is at 2. The red names must match the keys
   * registered in feature.ts.
   */
  protected pages(): SystemPage[] {
    return [
      { page: OpeningCelebrationExchange },
      { page: OpeningCelebrationTask, red: 'OpeningCelebrationTaskTab' },
      { page: OpeningCelebrationShop, red: 'OpeningCelebrationShopTab' },
    ];
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.observe(FLY, this.flyPoints);
    // Each lantern swings 7 degrees to both sides and ends at 0, so the swing can repeat without a
    // jump. A round takes 120 for the first and 180 for the fourth, which keeps them out of step.
    for (const [i, lantern] of [this.lantern1, this.lantern2, this.lantern3, this.lantern4].entries())
      chain(
        lantern,
        [
          [30 + 5 * i, { rotation: 7 }, Ease.sineInOut],
          [60 + 10 * i, { rotation: -7 }, Ease.sineInOut],
          [30 + 5 * i, { rotation: 0 }, Ease.sineInOut],
        ],
        true,
      );
  }

  protected draw(data: ActivityCarnivalData): void {
    this.pointLab.text = String(data.getOpeningCelebrationCurScore());
  }

  private flyPoints(): void {
    const request = { iconName: ResDataPath.GetImgByID(POINTS), num: 0, stack: ICONS };
    FlyIconAnimHelper.onePosToOtherPos(this.flyStartPos, this.endStartPos, request);
  }
}
