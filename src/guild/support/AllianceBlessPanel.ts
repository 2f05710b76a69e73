/*
 * Shows the progress of the guild's daily blessing, with buttons to bless, to claim the reward and
 * to see who has blessed. The panel keeps no state of its own: draw reads everything from
 * AllianceModel, on opening and again on each blessing or guild event. A second window lists the
 * members who have and have not blessed.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { RequestId } from '../../net/protocol/messages';
import { openWindow } from '../../ui/windows';
import { deedPanel } from '../base/DeedPanel';
import { forMembers } from '../base/members';

const TITLE = 30030782; // 仙盟赐福
const BLESS = 30030785; // 赐福
const BLESSED = 30030786; // 今日已赐福
const CLAIM = 30020141; // 领取
const CLAIMED = 30020048; // 已领取

export interface AllianceBlessPanel extends AllianceBlessPanelSkin {}
/** Guild blessing: when enough members have blessed, everyone gets a reward. */
export class AllianceBlessPanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    // Tests again at the tap, because sendBless raises the count before the reply: with one
    // blessing left, a quick second tap stops here.
    this._AddStep(this.blessBtn, RequestId.guildBless, () => {
      if (GameModules.AllianceModel.canBless()) GameModules.AllianceModel.sendBless();
    });
    this._AddClick(this.claimBtn, () => GameModules.AllianceModel.sendBlessReward());
    this._AddClick(this.detailBtn, () => openWindow('AllianceBlessDetailPanel'));
    for (const event of [MessageDef.Guild_Bless_Update, MessageDef.GUILD_VIEW_UPDATE]) this.observe(event, this.draw);
  }

  protected override OnOpen(): void {
    this.draw();
  }

  private draw(): void {
    const { AllianceModel: guild, Config } = GameModules;
    const most = guild.getBlessNeeded();
    const value = guild.getBlessVal();
    this.rewardList.updateData(guild.allianceInfo?.blessRewards ?? []);
    Object.assign(this.bar, { maximum: most, value });
    // The label is capped at the goal, so 52 of 50 reads 50/50.
    this.barLab.text = `${Math.min(value, most)}/${most}`;
    const isFull = guild.isBlessed();
    const isClaimed = guild.getIsReceiveBlesReward();
    this.currentState = isFull ? 'full' : 'gathering';
    this.claimBtn.enabled = !isClaimed;
    this.claimBtn.label = text(isClaimed ? CLAIMED : CLAIM);
    this.blessBtn.enabled = guild.canBless();
    this.blessBtn.label = text(guild.canBless() ? BLESS : BLESSED);
    // The dot needs a complete blessing and an unclaimed reward.
    UIUtils.ShowRedPoint(this.claimBtn, isFull && !isClaimed);
    UIUtils.ShowRedPoint(this.blessBtn, guild.canBless());
    // With 3 blessings a day and 1 used, 2 are left. Without the table the limit counts as 0, and
    // the result never goes below 0.
    const left = Math.max(0, (Config.GuildBaseConfig?.blessCount ?? 0) - guild.getBlessCount());
    this.leftLab.text = isFull ? say('全盟同心，赐福圆满') : say('今日还可赐福{0}次', left);
  }
}

export const AllianceBlessDetailPanel = deedPanel({
  title: 30030806, // 赐福
  says: 30030807, // 今日为仙盟赐福的道友
  head: 30030806, // 赐福
  done: 30030809, // 已赐福
  open: 30030810, // 未赐福
  // A function, so the list is fetched when asked for and not when the module loads.
  by: () => GameModules.AllianceModel.getBlessList(),
  events: [MessageDef.Guild_Bless_Update],
});
