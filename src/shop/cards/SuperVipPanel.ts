/*
 * Opens a customer service window for players whose launch parameters carry the invitation, and
 * turns others away with a message.
 */
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';

const NOT_YET = 30032617; // 暂未开放，敬请期待

export interface SuperVipPanel extends SuperVipPanelSkin {}
/** Leads players whom the operator invites to their own customer service. */
export class SuperVipPanel extends BaseEuiView {
  static override openCheck(showTip: unknown = true): boolean {
    // The comparison is strict: the number 1 counts, the string "1" does not.
    const isInvited = AppInfo.params.isShowSuperVip === 1;
    // Window arguments may arrive here too, so nothing but false itself silences the message.
    if (!isInvited && showTip !== false) tip(NOT_YET);
    return isInvited;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.serviceBtn, () => registry.get('CustomerServiceView')?.open());
  }
}
