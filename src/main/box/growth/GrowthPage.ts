/*
 * Runs the cycle that both upgrades share: the player pays one step at a time, then waits until an
 * end time that talismans bring closer. Subclasses supply the growth values, the requests and
 * their own display. Opening, box updates, a change of the player and the timer all lead to
 * updateUI, which reads the growth afresh and finishes with showPage.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseView } from '../../../core/view/BaseView';
import { CostType } from '../../../ui/currency/CostItem';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { openWindow } from '../../../ui/windows';
import { canPay, type Growth, isGrowing, neededSkips, SPEED_UP } from './growth';

/**
 * Restricted to the skin parts that both pages have, so shared code cannot use a part that one of
 * them lacks.
 */
type Parts = Pick<BoxLevelPanelSkin, keyof BoxLevelPanelSkin & keyof BoxStagePanelSkin>;
export interface GrowthPage extends Parts {}
/** Base of both upgrade pages: paying step by step, then waiting. */
export abstract class GrowthPage extends BaseView {
  /** Id of the request that pays for a step. */
  protected abstract readonly payment: number;
  protected abstract get growth(): Growth;
  protected abstract buy(): void;
  protected abstract skip(count: number): void;
  protected abstract showPage(): void;

  protected override OnOpen(): void {
    this._AddStep(this.btnBuyExp, this.payment, this.tryToBuy);
    this._AddClick(this.btnSkip, this.openSkips);
    this.observe(MessageDef.BOX_INFO_UPDATE, this.updateUI);
    // The number of talismans that end the waiting falls with time.
    this.AddTimer(1000, 0, () => isGrowing(this.growth) && this.updateUI());
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  protected tryToBuy(): void {
    // Once all steps are paid canPay is false, so no further request is sent.
    if (canPay(this.growth, true)) this.buy();
  }

  private openSkips(): void {
    if (GameModules.ItemModel.checkItemEnough(SPEED_UP, 1, true))
      openWindow('BoxLevelUpSkipView', this.growth.end, (count: number) => this.skip(count));
  }

  protected updateUI(): void {
    const { growth } = this;
    const { paid, costs, currency, end, isLast } = growth;
    const waits = isGrowing(growth);
    this.groupBuyExp.visible = !waits && !isLast;
    this.groupWait.visible = waits && !isLast;
    this.progressBarExp.maximum = costs.length;
    this.progressBarExp.setValueNow(paid);
    // The number of paid steps is also the index of the next price: after 2 of 5 steps it is
    // costs[2], the third. After the last step there is no price to show.
    this.costItem.visible = paid < costs.length;
    if (paid < costs.length) this.costItem.data = { costType: CostType.Prop, costId: currency, costCount: costs[paid] };
    if (waits) {
      this.durationLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
      this.costItemSkip.data = { costType: CostType.Prop, costId: SPEED_UP, costCount: neededSkips(end) };
    }
    this.showPage();
  }
}
