/*
 * Offers one of two actions, depending on whether the player owns the rod: a purchase without it,
 * or a claim while the price count is above zero. The three observed messages lead to the same
 * refresh, which reads the models anew, so the panel keeps no state that could go stale. A claim
 * closes the panel at once, while a purchase leaves it open to be redrawn by a later message.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

/** Shop entry of the golden rod. */
const SHOP_ID = 3_000_001;

export interface FishPriceGetPanel extends FishPriceGetPanelSkin {}
/** Pays out the extra income of the golden rod, or sells the rod to players without one. */
export class FishPriceGetPanel extends BaseEuiView {
  static readonly SHOP_ID = SHOP_ID;

  static checkFishRodRed(): boolean {
    const { FishingModel: model } = GameModules;
    return model.isBuyHuangjinRod() && model.getPriceCount() > 0;
  }

  /**
   * A missing config, row or payId yields 0, which refresh takes as "not purchasable": the buy
   * button stays hidden and gets no price.
   */
  private get payId(): number {
    return GameModules.Config.ShopConfig?.[SHOP_ID]?.payId ?? 0;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, () => GameModules.RechargeModel.sendRecharge(this.payId));
    this._AddClick(this.getBtn, () => {
      GameModules.FishingModel.sendPriceReward();
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('鱼市');
    this.observe(MessageDef.Recharge_Info_Update, this.refresh);
    this.observe(MessageDef.FISH_PRICE_REWARN_UPDATE, this.refresh);
    // The rod can arrive after the payment's confirmation.
    this.observe(MessageDef.FISH_ROD_PANEL_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { FishingModel: model, Config } = GameModules;
    const hasRod = model.isBuyHuangjinRod();
    // Same condition as checkFishRodRed, so change both together.
    const canGet = hasRod && model.getPriceCount() > 0;
    Util.setIncludeInLayoutVisible(this.buyBtn, !hasRod && this.payId > 0);
    if (this.payId) this.buyBtn.setPriceById(this.payId);
    Util.setIncludeInLayoutVisible(this.getBtn, canGet);
    UIUtils.ShowRedPoint(this.getBtn, canGet);
    this.countLab.text = `x${model.getPriceCount()}`;
    this.rewardList.updateData(Config.ShopConfig?.[SHOP_ID]?.rewards ?? []);
  }
}
