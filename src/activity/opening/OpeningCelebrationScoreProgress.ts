/*
 * Fills a milestone bar from the steps of the activity data. It draws once when attached and again
 * at each update message of the event; detaching removes the listener, so a bar that is gone is
 * not refreshed.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Component } from '../../engine';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { ActivityCarnivalData } from './ActivityCarnivalData';
import { OPENING } from './rules';

export interface OpeningCelebrationScoreProgress extends OpeningCelebrationScoreProgressSkin {}
/** Rewards for the total points ever earned. */
export class OpeningCelebrationScoreProgress extends Component {
  static checkShowRedPoint = (): boolean =>
    !!ActivityCarnivalData.getRunning()?.steps.some(({ state }) => state === RewardState.Waiting);

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${OPENING}`, this.refresh, this);
    this.refresh();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }

  refresh(): void {
    const data = ActivityCarnivalData.getActivityData();
    const steps = data?.steps ?? [];
    if (!data || !steps.length) return;
    const total = data.getOpeningCelebrationMaxScore();
    this.totalLab.text = String(total);
    // The bar reports a step by its score, and claim finds the place from that. Scores must
    // therefore differ between steps: of two equal ones, the first would be claimed.
    this.bar.show(total, steps, {
      isEven: true,
      claim: (step) =>
        data.sendOpeningCelebrationReward(steps.find(({ score }) => score === step.score)!.place, step.score),
    });
  }
}
