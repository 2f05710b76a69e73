/*
 * Assigns the currency items once, when the children exist: two fixed ones and a third that
 * depends on the recharge area. It has no listeners, so later changes of the area do not reach an
 * existing instance.
 */
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Component } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';

export interface MainCurrencies extends MainCurrenciesSkin {}
/** The player's currencies. Each region has its own tokens. */
export class MainCurrencies extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goldCurrencyItem.data = { itemId: Item.Gold };
    this.diamondCurrencyItem.data = { itemId: Item.Jade };
    const { RechargeModel: recharge } = GameModules;
    // With ckState set, or without a recharge model, token is undefined and the third item is left
    // out of the layout.
    const token = AppInfo.ckState ? undefined : recharge?.getTokenId(recharge.getRechargeArea());
    UIUtils.setIncludeInLayoutVisible(this.TokenCurrencyItem, !!token);
    if (token) this.TokenCurrencyItem.data = { itemId: token };
  }
}
