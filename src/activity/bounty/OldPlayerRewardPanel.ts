/*
 * Shows a rebate as a token item and claims it after a confirmation. Opening the panel fills in
 * the text and the amount, and the confirm button leads to a warning whose callback sends the
 * request.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';

const NAME = 30033860; // 老友返利
const ABOUT = 30033861; // 感谢你一路相伴。旧日充值已折成返利，请收下。
const SURE = 30033862; // 返利只能领取一次，确定现在领取吗？
const TITLE = 30030086; // 提示

export interface OldPlayerRewardPanel extends OldPlayerRewardPanelSkin {}
/** Rewards from the operator for previous payments. */
export class OldPlayerRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(NAME);
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, () => {
      // The request is sent only from the warning's callback. The panel itself closes as soon as
      // the warning is shown, without waiting for the answer.
      const take = { func: () => GameModules.TaskModel.sendGetRebate(), thisObj: this };
      UserWarn.ins().showWarnLabel(text(SURE), take, null, 'normal', { title: text(TITLE) });
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    const { RechargeModel: recharge, TaskModel: tasks } = GameModules;
    this.aboutLab.textFlow = parseMarkup(text(ABOUT));
    // The kind of token depends on the recharge area, so it is looked up at each opening.
    this.item.data = { id: recharge.getTokenId(recharge.getRechargeArea()), count: tasks.getRebateValue() };
  }
}
