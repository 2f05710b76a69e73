/*
 * Turns a finish time into a choice of how many talismans to spend and hands the chosen number to
 * the opener's callback, so it sends no request itself. The finish time is kept because a timer
 * recomputes the upper limit from it while the window stays open.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CostType } from '../../../ui/currency/CostItem';
import { neededSkips, SKIPPED, SPEED_UP } from './growth';

const TITLE = 30020126; // 加速

export interface BoxLevelUpSkipView extends BoxLevelUpSkipViewSkin {}
/** Lets the player choose how many talismans to use for a waiting time. */
export class BoxLevelUpSkipView extends BaseEuiView {
  private _finishTime = 0;
  private _closeCall: ((count: number) => void) | undefined;

  protected override OnOpen(end: number, spend: (count: number) => void): void {
    this.commonWin.Title = text(TITLE);
    this._finishTime = end;
    this._closeCall = spend;
    this.numInput.data = { initNum: this.most, minNum: 0, maxNum: this.most };
    this.numInput.setNumChangeEvent(() => this.showTime());
    this._AddClick(this.btnOK, this.confirm);
    this.AddTimer(1000, 0, () => {
      this.numInput.maxNum = this.most;
    });
    this.showTime();
  }

  /**
   * The smaller of need and stock: 700 seconds left need ceil(700 / 300) = 3 talismans, so a
   * player who owns 2 can choose at most 2.
   */
  private get most(): number {
    return Math.min(neededSkips(this._finishTime), GameModules.ItemModel.GetItemCount(SPEED_UP));
  }

  private showTime(): void {
    this.costItemIcon.data = { costType: CostType.Prop, costId: SPEED_UP, costCount: this.numInput.nowNum };
    this.labSkipTime.text = Util.changTimeShow(this.numInput.nowNum * SKIPPED);
  }

  private confirm(): void {
    const count = this.numInput.nowNum;
    this.CloseSelf();
    // A choice of 0 just closes the window.
    if (count > 0) this._closeCall?.(count);
  }
}
