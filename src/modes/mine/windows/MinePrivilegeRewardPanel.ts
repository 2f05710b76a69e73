/*
 * Shows how many boxes have been stored, how many fit and how many digs each one takes, and leads
 * to the offer of the mine card. It redraws whenever the mine's events change while it is open.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { openWindow } from '../../../ui/windows';

const TITLE = 30035224; // 矿脉宝箱
const ABOUT = 30035225; // 每挖掘 {0} 次积攒一个宝箱，持有灵矿卡即可领取。
const [SOME, NONE] = [0x17a742, 0xd64f4f];

export interface MinePrivilegeRewardPanel extends MinePrivilegeRewardPanelSkin {}
/** Shows the boxes that the player can claim with the mine card. */
export class MinePrivilegeRewardPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.buyBtn, () => {
      // The target window opens first, then this one closes.
      openWindow('SuperGiftMainView', registry.get('MineCard'));
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.observe('Mine_Dig_Event_Update', this.show);
    this.show();
  }

  private show(): void {
    // Both numbers fall back to 0 while the configuration is missing, so the labels still get a
    // value.
    const { triggerNum = 0, boxNum = 0 } = GameModules.Config.MineBaseConfig ?? {};
    const stored = GameModules.MineModel.getBoxRewardCount();
    this.commonWin.Title = text(TITLE);
    this.countLab.text = `x${stored}`;
    this.descLab.textFlow = parseMarkup(text(ABOUT, triggerNum));
    this.storeLab.text = `${stored}/${boxNum}`;
    // Only an empty store changes the colour: 0 stored uses `NONE`, and 1 or more uses `SOME`.
    this.storeLab.textColor = stored ? SOME : NONE;
  }
}
