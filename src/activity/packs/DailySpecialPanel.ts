/*
 * Draws a page of daily offers in two lists, plus a bundle with its own button. `packsOf` turns
 * the activity's offers into rows with purchase counts and markers; the cells draw them and start
 * a purchase, or an advert where there is no price. The static `isFresh` flag belongs to the data
 * class and outlasts the page: it is read through `IsFirstOpen` and cleared when the page closes.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { PackCell } from '../../ui/shop/PackCell';
import { buyPack, isFreePack, type PackRow, packRows, showPrice } from '../../ui/shop/packs';
import { eventPage, Guard } from '../base/eventWindow';
import { ActivityDailySpecialData, type Special } from './data';
import { DailySpecialType, SPECIAL_ADVERT, SPECIALS } from './rules';

type Pack = PackRow & { isMarked: boolean };

/** Cell of a daily offer. Entries without a price cost an advert. */
export class DailySpecialCell extends PackCell<Pack> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (isFreePack(this.data)) this.buyBtn.setAd();
    UIUtils.ShowRedPoint(this.buyBtn, this.data.isMarked);
  }

  protected override buy(): void {
    const { shopId } = this.data;
    const { AdModel: adverts, ShopModel: shop } = GameModules;
    // Handed to the advert as its callback, so the entry is bought only after that. The advert is
    // counted later still, in the callback of the purchase.
    const seen = (): void => shop.sendBuyItem(shopId, 1, true, () => adverts.countAd(SPECIAL_ADVERT));
    if (isFreePack(this.data)) adverts.showRewardAd(SPECIAL_ADVERT, seen, undefined, false, false);
    else buyPack(shopId);
  }
}

export interface DailySpecialPanel extends DailySpecialPanelSkin {}
/** Offers until midnight, single or as a bundle. */
export class DailySpecialPanel extends eventPage<ActivityDailySpecialData>({
  type: SPECIALS,
  guard: Guard.Selling,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  static get IsFirstOpen(): boolean {
    return ActivityDailySpecialData.isFresh;
  }

  static checkShowRedPoint = (): boolean => !!ActivityDailySpecialData.getData()?.IsShowRedPoint();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.allBtn.addClickEvent(() => {
      // Looks the bundle up at the time of the tap, so one handler serves every redraw. Without an
      // activity the list is empty and the tap does nothing.
      const [all] = this.activity?.GetDailySpecialCellDataList(DailySpecialType.allLimitBuy) ?? [];
      if (all && !this.activity?.IsBuyLimitGift()) buyPack(all.goodsId);
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    // Closes `SuperGiftMainView` as a whole, not just this page. If the registry does not know it,
    // nothing happens.
    this.dayLab.SetCallbackFunc(() => {
      const window = registry.get('SuperGiftMainView');
      if (window) GameModules.ViewManager.close(window);
    });
    // Takes the end of the day in GMT+8 from the server's time, so the device's clock and time
    // zone do not shift it.
    const end = DateUtils.getGMT8TodayEndTime(GameModules.GameServer.serverTimeMilli);
    this.dayLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  protected override OnClose(): void {
    super.OnClose();
    if (!ActivityDailySpecialData.isFresh) return;
    // Cleared before the message goes out, so that listeners already read the new value. Later
    // closes return above and send nothing while the flag stays false.
    ActivityDailySpecialData.isFresh = false;
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${SPECIALS}`);
  }

  protected draw(data: ActivityDailySpecialData): void {
    const { superValue, limit, allLimitBuy } = DailySpecialType;
    this.superList.updateData(this.packsOf(data, superValue));
    this.limitList.updateData(this.packsOf(data, limit));
    // Only the first offer of this type is drawn as the bundle, the same one the button buys.
    const [all] = this.packsOf(data, allLimitBuy);
    Util.setIncludeInLayoutVisible(this.allGroup, !!all && !data.IsBuyLimitGift());
    // The group is already hidden by now, and there is no price or worth to show.
    if (!all) return;
    showPrice(this.allBtn, { id: all.shopId, payId: all.payId });
    this.worthLab.text = `${all.showMultiple ?? 0}%`;
  }

  private packsOf(data: ActivityDailySpecialData, type: DailySpecialType): Pack[] {
    const offers = data.GetDailySpecialCellDataList(type);
    const countOf = (id: number): number => offers.find(({ shopId }) => shopId === id)?.buyCount ?? 0;
    const isMarked = (id: number): boolean => offers.some((one: Special) => one.shopId === id && data.isMarked(one));
    // The rows serve only for lookup by `shopId`. The lookup takes the first match, so a shop id
    // should occur once per type.
    const rows = packRows(offers, countOf, data.id);
    // Offers keep their order in the table, also when they are sold out. Those for an advert exist only where the host has some.
    return offers.flatMap(({ shopId }) => {
      const row = rows.find((one) => one.shopId === shopId);
      // An offer with a price needs only its row. One without also needs an advert to be
      // available, and a missing `AdModel` counts as none.
      const isOffered = !!row && (!isFreePack(row) || !!GameModules.AdModel?.hasAdverts());
      return isOffered ? [{ ...row, isMarked: isMarked(shopId) }] : [];
    });
  }
}
