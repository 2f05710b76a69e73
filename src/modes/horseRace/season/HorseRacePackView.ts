/*
 * Offers the packs of the season and closes itself when the season ends. `packs` joins the
 * configured shop ids with their limits and the purchases so far, for both the list and the red
 * point. Purchases, recharge updates and changes of the player rebuild the list, while the
 * countdown is set once on opening.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { GameServer } from '../../../net/clock/GameServer';
import { CountDownLabel } from '../../../ui/progress';
import { hasFreePack, type PackRow, packRows } from '../../../ui/shop/packs';
import { LAST_CALL } from '../consts';
import { isRankedNow } from './open';

const TITLE = 20075053; // 赛场礼包

function packs(): PackRow[] {
  const { HorseRaceBaseConfig: base, ShopConfig } = GameModules.Config;
  const offers = (base?.shopShow ?? []).map((shopId) => {
    // A shop id without a row in the table still becomes an offer, with limit and limit type 0.
    const { limit = 0, limitType = 0 } = ShopConfig?.[shopId] ?? {};
    return { shopId, limit, limitType };
  });
  return packRows(offers, (shopId) => GameModules.RechargeModel?.getBuyCount(shopId) ?? 0);
}

export interface HorseRacePackView extends HorseRacePackViewSkin {}
/** Packs with tickets, cards and higher stakes, which are valid until the end of the season. */
export class HorseRacePackView extends BaseEuiView {
  /**
   * The red point goes out `LAST_CALL` before the end of the ranking, although the window can
   * still count down. The packs are only computed if both cheaper checks pass.
   */
  static checkShowRedPoint = (): boolean =>
    isRankedNow() &&
    GameServer.serverTimeMilli < GameModules.HorseRaceModel.EndRankTime - LAST_CALL &&
    hasFreePack(packs());

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    for (const event of [MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item])
      this.observe(event, () => this.UpdateViewUI());
    this.UpdateTime();
    this.UpdateViewUI();
  }

  protected override playerChanged(): void {
    this.UpdateViewUI();
  }

  UpdateTime(): void {
    const { EndRankTime } = GameModules.HorseRaceModel;
    this.countDown.SetEndMilliTime(EndRankTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    // The method is passed unbound, so `this` has to go along for closing the window.
    this.countDown.SetCallbackFunc(this.CloseSelf, this);
  }

  UpdateViewUI(): void {
    // Rows are identified by shop id instead of their position in the list.
    this.list.replaceRows(packs(), ({ shopId }) => shopId);
  }
}
