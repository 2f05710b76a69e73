/*
 * Shows the daily tasks of the fair, the milestones their points fill, and the gifts earned by
 * drumming. Tasks and drum gifts are claimed together through `claim`, while milestones go through
 * `claimOne`. `draw` takes points, milestones and waiting gifts from the activity data, and a
 * finished draw at the drum also triggers it, since that can add a gift.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import type { DisplayObject } from '../../engine';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { openWindow } from '../../ui/windows';
import { ActivityModel } from '../base';
import { eventWindow } from '../base/eventWindow';
import type { ActivityNewYearData } from './ActivityNewYearData';
import { FESTIVAL, NOT_RUNNING, POINTS, Step } from './rows';

const TITLE = 30034042; // 年味任务
const LOOP = 30034049; // 每擂鼓10次，得一份回礼
const flying = { num: 10, stack: 10, width: 60, height: 60 };

export interface NewYearDailyTaskPanel extends NewYearDailyTaskPanelSkin {}
/** Tasks of the fair. Their points count for today; draws give additional rewards. */
export class NewYearDailyTaskPanel extends eventWindow<ActivityNewYearData>({
  type: FESTIVAL,
  tip: NOT_RUNNING,
  events: [MessageDef.NEWYEAR_DRAW_UPDATE],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.loopLab.text = text(LOOP);
    this._AddClick(this.loopBtn, () => this.claim(this.loopBtn));
    this._AddClick(this.drumBtn, () => openWindow('NewYearDrawPanel'));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { activity } = this;
    if (!activity) return;
    const rows = activity.getTaskConfig();
    this.tasks.show(ActivityModel.getActivityTaskType(activity.id), {
      // The points are put in front of the item rewards as if they were an item themselves. A task
      // without a row shows 0 points and nothing else.
      rewardsOf(id) {
        const { score = 0, rewards = [] } = rows.find(({ taskId }) => taskId === id) ?? {};
        return [{ id: POINTS, count: score }, ...rewards];
      },
      claim: () => this.claim(this.tasks),
    });
  }

  /** Claims all available rewards, from tasks and from the drum. */
  private claim(from: DisplayObject): void {
    // Remembered to tell whether the claim brought points. Going from 30 to 50 makes the icons fly
    // from the clicked place to the total. If the points stay at 30, because only drum gifts were
    // claimed, nothing flies.
    const before = this.activity?.getDailyScore() ?? 0;
    this.operate(Step.Tasks, 0, 0, () => {
      if ((this.activity?.getDailyScore() ?? 0) > before)
        FlyIconAnimHelper.onePosToOtherPos(from, this.pointImg, {
          iconName: ResDataPath.GetImgByID(POINTS),
          ...flying,
        });
    });
  }

  protected draw(data: ActivityNewYearData): void {
    const points = data.getDailyScore();
    this.pointLab.text = String(points);
    // A milestone counts as reached when the points equal its score, so 50 points are enough for a
    // score of 50.
    this.boxes.show(
      points,
      data.getTaskRewardConfig().map(({ id, score, reward }) => ({
        score,
        rewards: [reward],
        state: rewardState(points >= score, data.checkDailyScoreRewardReceive(id)),
      })),
      { claim: () => this.claimOne(Step.Daily) },
    );
    // `record` is the number of drum gifts ready to claim. At 0 the claim button gives way to the
    // one that leads to the drum.
    const waiting = data.record;
    this.loopList.updateData([...(data.getConfig()?.loopRewards ?? [])]);
    this.loopCountLab.text = waiting ? say('可领{0}份', waiting) : '';
    this.loopBtn.visible = waiting > 0;
    this.drumBtn.visible = !waiting;
    UIUtils.ShowRedPoint(this.loopBtn, waiting > 0);
  }
}
