import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';

const [ABOUT, SURE, TITLE] = [30033861, 30033862, 30030086];

export interface OldPlayerRewardPanel extends OldPlayerRewardPanelSkin {}
/** Rewards from the operator for previous payments. */
export class OldPlayerRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, () => {
      const take = { func: () => GameModules.TaskModel.sendGetRebate(), thisObj: this };
      UserWarn.ins().showWarnLabel(text(SURE), take, null, 'normal', { title: text(TITLE) });
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    const { RechargeModel: recharge, TaskModel: tasks } = GameModules;
    this.aboutLab.textFlow = parseMarkup(text(ABOUT));
    this.item.data = { id: recharge.getTokenId(recharge.getRechargeArea()), count: tasks.getRebateValue() };
  }
}
