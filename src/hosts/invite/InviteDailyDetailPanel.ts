/*
 * Shows the daily invitation with its reward, and below it a bar with the steps for the total
 * number of invitations. Both messages of the invite model lead to `refresh`, which redraws the
 * whole panel from the model. Taps only call the model; the panel itself changes when new data is
 * announced.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { rewardState } from '../../ui/progress/MilestoneBar';

const TITLE = 30020231; // 每日邀请
const TAKE = 30030503; // 领取
const TAKEN = 30020048; // 已领取
const model = () => GameModules.InviteModel;

export interface InviteDailyDetailPanel extends InviteDailyDetailPanelSkin {}
/** The rewards for the daily invitation and for the total number of invitations. */
export class InviteDailyDetailPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.gotoBtn, () => void model().invite());
    this._AddClick(this.getBtn, () => model().acceptDailyReward());
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.INVITE_DATE_UPDATA, this.refresh);
    this.observe(MessageDef.INVITE_YOUYIJIN_DATA_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    this.itemList.updateData(GameModules.Config.InviteBaseConfig?.dayShare ?? []);
    const isShared = model().hasTodayShared();
    const waits = model().hasDailyReward();
    // There are three states: not shared today shows the invite button, shared with a waiting
    // reward shows an active claim button, and shared with the reward taken shows it grey with the
    // label for taken.
    Util.setIncludeInLayoutVisible(this.gotoBtn, !isShared);
    Util.setIncludeInLayoutVisible(this.getBtn, isShared);
    this.getBtn.label = text(waits ? TAKE : TAKEN);
    Util.setGaryEnabled(this.getBtn, !waits);
    const promise = model().GetYouYiJinDesc();
    // The host's promise is meant to encourage sharing, so it disappears once the player has
    // shared today, or if there is no text.
    Util.setIncludeInLayoutVisible(this.youyijinItem, !!promise && !isShared);
    this.youyijinItem.setData(promise);
    this.showTotal();
  }

  private showTotal(): void {
    const steps = records(GameModules.Config.InviteRewardTotalConfig);
    // Without data from the model, the bar starts at 0 with no step taken.
    const { totalCount = 0, record = [] } = model().GetTotalInviteData() ?? {};
    Util.setIncludeInLayoutVisible(this.totalGr, steps.length > 0 && !!AppInfo.params.shareCfg.totalInvite);
    this.totalLab.text = say('累计邀请{0}次', totalCount);
    // With a total of 5, a step at 3 is reached and one at 10 is not; an id in `record` marks a
    // step as already taken.
    const boxes = steps.map(({ id, count, reward }) => ({
      score: count,
      rewards: reward,
      state: rewardState(count <= totalCount, record.includes(id)),
    }));
    this.totalBar.show(totalCount, boxes, { isEven: true, claim: takeSteps });
  }
}

/** Claims all available rewards with one tap. */
function takeSteps(): void {
  // Two or more open steps go out as one request without an id, a single step is claimed by its
  // id, and with none the tap sends nothing.
  const [first, ...others] = model().stepsToTake();
  if (others.length) model().SendGetTotalShareReward();
  else if (first) model().SendGetShareReward(first.id);
}
