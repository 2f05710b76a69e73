/*
 * Drives the window that returns one hero to his initial state. Opening it stores the uid and
 * subscribes to hero updates, so refund, price and button are recomputed from ValhallaModel after
 * a change, and the window closes once the uid no longer exists. A tap computes the price again,
 * compares it with the bag, asks first if other items have to make up for missing ones, and then
 * sends the request. The answer lets the rewards fly and closes the window.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CostType } from '../../../ui/currency';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { askCostOnceADay } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { covered } from '../heroes/growing';
import { ASCENT, SAND } from '../heroes/rules';

const TITLE = 30036082; // 英灵重置
const REPLACED = 30036084; // 材料不足，将按下面的方式补足
const SHORT = 30036085; // 重置所需的材料不足
const NOT_AGAIN = 30036086; // 今天不再提醒
const NOTHING = 30036092; // 这名英灵不需要重置
const KEY = 'ValhallaReset';

const model = () => GameModules.ValhallaModel;
/**
 * Drops counts of zero or less and turns the string keys of Object.entries back into numbers: {
 * 71: 3, 72: 0 } gives [{ id: 71, count: 3 }].
 */
const stacksOf = (counts: Readonly<Record<number, number>>): Stack[] =>
  Object.entries(counts).flatMap(([id, count]) => (count > 0 ? [{ id: Number(id), count }] : []));
/**
 * Sorts a copy, because the input is readonly; higher quality comes first, and equal qualities
 * keep their order.
 */
const byQuality = (stacks: readonly Stack[]): Stack[] =>
  [...stacks].sort((a, b) => QualityUtil.getItemQualityById(b.id) - QualityUtil.getItemQualityById(a.id));

export interface ValhallaResetView extends ValhallaResetViewSkin {}
/** Resets a hero to his initial state and refunds the materials. */
export class ValhallaResetView extends BaseEuiView {
  private uid = 0;

  static override openCheck(showTip = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(ASCENT, showTip === true);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.currencyItem.data = { itemId: SAND };
    this._AddClick(this.resetBtn, this.onClickReset);
  }

  protected override OnOpen(uid: number): void {
    this.uid = uid;
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.updateUI);
    this.updateUI();
  }

  private updateUI(): void {
    const hero = model().GetValhallaData(this.uid);
    if (!hero) {
      this.CloseSelf();
      return;
    }
    this.heroInfo.showCard(hero);
    this.returnList.updateData(byQuality(stacksOf(model().getResetReturn(this.uid))));
    const costs = stacksOf(model().calculateResetCost(this.uid));
    this.costList.updateData(costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })));
    Util.setGaryEnabled(this.resetBtn, !model().canResetValhalla(this.uid));
  }

  private onClickReset(): void {
    // The uid and the hero object are captured at the tap, since the question can be answered
    // after an update has replaced them. The later comparison is by reference, so a newly created
    // object counts as a change even if its values are equal.
    const { uid } = this;
    const hero = model().GetValhallaData(uid);
    if (!hero || !model().canResetValhalla(uid)) {
      tip(NOTHING);
      return;
    }
    const costs = stacksOf(model().calculateResetCost(uid));
    const paid = covered(GameModules.Config, costs, (id) => GameModules.ItemModel.GetItemCount(id));
    const send = (): void => {
      // The hero has changed since the question, so the price differs.
      if (model().GetValhallaData(uid) === hero) this.send();
      else this.updateUI();
    };
    if (!paid.enough) tip(SHORT);
    else if (paid.replaced) askCostOnceADay(KEY, text(REPLACED), byQuality(paid.costs), send, text(NOT_AGAIN));
    else send();
  }

  private send(): void {
    const { uid } = this;
    // The captured uid also covers a window that was reopened for another hero before the answer
    // came: it must not be closed by this one.
    model().sendValhallaReset(uid, (rewards) => {
      // The player may have closed the window meanwhile.
      if (this.uid !== uid || !this.isShow()) {
        GetRewardView.Fly(rewards);
        return;
      }
      // Without items the animation is skipped, but the window still closes. The flight starts at
      // heroInfo, so it is launched before CloseSelf.
      const { items = [] } = rewards;
      if (items.length) FlyIconAnimHelper.flyToBagAnim(items, this.heroInfo);
      this.CloseSelf();
    });
  }
}
