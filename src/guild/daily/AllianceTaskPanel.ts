/*
 * Presents the guild's task list and a bar of milestones for the points of all members. The task
 * list is filled on opening, while points and milestones are drawn again after a push of new
 * points or an answered claim. The panel keeps no copy of them and reads them from
 * `AllianceModel`.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { forMembers } from '../base/members';
import { GUILD_TASKS, milestonesOf } from './rules';

const TITLE = 30030753; // 仙盟任务

export interface AllianceTaskPanel extends AllianceTaskPanelSkin {}
/** Today's guild tasks of the player, and the milestones of all members together. */
export class AllianceTaskPanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    for (const event of [MessageDef.Guild_Daily_Reward_Update, MessageDef.Guild_Activation_Update])
      this.observe(event, this.draw);
  }

  protected override OnOpen(): void {
    this.taskList.show(GUILD_TASKS);
    this.draw();
  }

  private draw(): void {
    const { AllianceModel: guild, Config } = GameModules;
    const points = guild.getTaskPoint();
    // With 30 points and 10 already claimed, milestone 10 is reached and claimed, 20 is reached
    // and unclaimed, and 40 is not reached.
    const milestones = milestonesOf(Config).map(([score, rewards]) => ({
      score,
      rewards,
      state: rewardState(points >= score, guild.checkTaskRewardReceive(score)),
    }));
    this.pointLab.text = String(points);
    // The due milestones are looked up at the moment of the claim, not of the draw, and go out in
    // one request.
    this.milestones.show(points, milestones, { claim: () => guild.sendTaskReceiveReward(guild.getDueMilestones()) });
  }
}
