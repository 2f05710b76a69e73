/*
 * Shows how a breakthrough ended: the new stage and rewards after a success, or the lost
 * experience and the improved chance after a failure. The caller passes the result in and may add
 * a callback, which runs when the window closes, however that happens.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Tween } from '../../engine';
import { type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import { playIn } from '../../ui/spine';
import { stageRow } from './breakthrough';

const EXPERIENCE_LOST = 30031210; // 损失{0}点修为
const SURER = 30031211; // 下次突破的成功率提高{0}%
const FADE = 20 * GameConst.SEC_MILLI_PER_FRAME;
const UNROLL = 8 * GameConst.SEC_MILLI_PER_FRAME;

export interface RealmBreakthroughView extends RealmBreakthroughViewSkin {}
/** Result of a breakthrough to the next stage. */
export class RealmBreakthroughView extends BaseEuiView {
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(won: boolean, stage: number, rewards: RewardInfo, closed?: () => void): void {
    // Kept for OnClose, through which the caller learns that the player is done.
    this.closed = closed;
    const row = stageRow(stage);
    // The digit is 0 for a stage with a `show` value and 1 without, as in `success0` or `fail1`.
    this.currentState = `${won ? 'success' : 'fail'}${row?.show ? 0 : 1}`;
    for (const light of [this.titleSp, this.lightSp]) playIn(light);
    if (won) {
      this.change.data = { stage };
      // Unfolds the stage change sideways, from no width to full width.
      Tween.get(this.change, { override: true }).set({ scaleX: 0 }).to({ scaleX: 1 }, UNROLL);
      this.rewardList.updateData(rewardList(rewards));
    } else {
      const { exp, maxExp } = GameModules.PlayerInfoModel.getPlayerExp();
      this.lostLab.text = text(EXPERIENCE_LOST, row?.failDecreaseExp ?? 0);
      // Rates are stored in hundredths of a percent: 500 is shown as 5.
      this.surerLab.text = text(SURER, (row?.addSuccessRate ?? 0) / 100);
      this.expBar.maximum = maxExp;
      this.expBar.value = exp;
    }
    Tween.get(this.panelGroup, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, FADE);
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
