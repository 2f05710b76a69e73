/*
 * Shows the day's special offers of the returning event and sells them. The panel's show method
 * gathers the offers from the event data, hands them to the list and works out the bundle, the
 * renewals left and the countdown. A tap on a cell or on the bundle ends in the same buy function,
 * which chooses between an advert and a normal purchase. The panel sends no renewal itself but
 * calls a function that its owner sets.
 */
import { GameConst } from '../../core/constants/GameConst';
import { DAY, startOfDay } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { buyPack, costOfPack, showPrice } from '../../ui/shop/packs';
import type { ActivityBackOldData, DailySpecial } from './data';
import { areSpecialsNew, markSpecialsSeen } from './dots';
import { DailySpecialType } from './rows';
import { mostRefreshes } from './rules';

/** Advert id that replaces the price of a free offer. */
const ADVERT = 8;
const LABEL = 0x735531;

const shopRow = (id: number) => GameModules.Config.ShopConfig?.[id];
/**
 * A limit of 0 counts as sold out before anything is bought, since 0 >= 0.
 */
const isSoldOut = ({ buyCount, limitCount }: DailySpecial): boolean => buyCount >= limitCount;
/**
 * Free means neither a payment id nor a cost. A missing shop row has no payment id either, so buy
 * checks for the row first.
 */
const isFree = ({ goodsId }: DailySpecial): boolean => !shopRow(goodsId)?.payId && !costOfPack(goodsId);

function buy(offer: DailySpecial): void {
  if (isSoldOut(offer) || !shopRow(offer.goodsId)) return;
  const { AdModel: adverts, ShopModel: shop } = GameModules;
  // Passed to the advert as a callback, so the purchase isn't requested at the tap. The advert is
  // counted in a callback of the purchase in turn.
  const seen = (): void => shop.sendBuyItem(offer.goodsId, 1, true, () => adverts.countAd(ADVERT));
  if (!isFree(offer)) buyPack(offer.goodsId);
  else adverts.showRewardAd(ADVERT, seen, undefined, false, false);
}

export interface BackOldDailySpecialCell extends BackOldDailySpecialCellSkin {}
export class BackOldDailySpecialCell extends ItemRenderer<DailySpecial> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => buy(this.data));
  }

  protected override dataChanged(): void {
    // Without data the id is undefined, no shop row is found and the cell keeps its present look.
    const { goodsId, type, buyCount, limitCount, limitType } = this.data ?? {};
    const row = shopRow(goodsId);
    if (!row) return;
    const { name = 0, rewards, payId, showMultiple = 0 } = row;
    const isOver = isSoldOut(this.data);
    this.currentState = isOver ? 'soldOut' : 'normal';
    this.nameLab.text = text(name);
    // Offers that the bundle contains look like the bundle.
    this.groundImg.source = type === DailySpecialType.limit ? 'cell_highlight_png' : 'cell_normal_png';
    this.rewardList.updateData(rewards);
    if (isFree(this.data)) this.buyBtn.setAd();
    else showPrice(this.buyBtn, { id: goodsId, payId });
    // The dot needs three things at once: a free offer, purchases left, and specials that aren't
    // marked as seen.
    UIUtils.ShowRedPoint(this.buyBtn, isFree(this.data) && !isOver && areSpecialsNew());
    const label = text(GameConst.LimitTypeLableId[limitType] ?? 0);
    // With 1 of 3 bought, the label gets 2 left out of 3.
    UIUtils.setLeftTimesLabel(this.leftLab, limitCount - buyCount, limitCount, label, false, LABEL);
    this.worthGroup.visible = showMultiple > 0;
    this.worthLab.text = `${showMultiple}%`;
  }
}

export interface BackOldDailySpecialPanel extends BackOldDailySpecialPanelSkin {}
/** Today's offers, and those of missed days, which are unlocked by a renewal. */
export class BackOldDailySpecialPanel extends Component {
  /**
   * Does nothing until the owner replaces it.
   */
  renew: () => void = () => {};
  private all: DailySpecial | undefined;
  private hasBought = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.refreshBtn.addClickEvent(() => {
      if (this.hasBought) this.renew();
      else tip(say('领取或购买一份特惠后才能刷新'));
    });
    this.allBtn.addClickEvent(() => this.all && buy(this.all));
  }

  show(data: ActivityBackOldData): void {
    const { superValue, limit, allLimitBuy } = DailySpecialType;
    const offers = [superValue, limit].flatMap((kind) => data.GetDailySpecialCellDataList(kind));
    const hasAdverts = !!GameModules.AdModel?.hasAdverts();
    // Free offers are paid for with an advert, so they are left out when there are none to show.
    this.list.updateData(offers.filter((offer) => hasAdverts || !isFree(offer)));
    // Takes the first bundle. If there is none, the field becomes undefined and a tap on its
    // button does nothing.
    [this.all] = data.GetDailySpecialCellDataList(allLimitBuy);
    const row = this.all && shopRow(this.all.goodsId);
    Util.setIncludeInLayoutVisible(this.allGr, !!row && !data.IsBuyLimitGift() && !isSoldOut(this.all!));
    if (row) {
      this.allBtn.setPriceById(row.payId ?? 0);
      this.allLab.text = `${row.showMultiple ?? 0}%`;
    }
    const most = mostRefreshes(data.mutl);
    // With 3 renewals allowed and 1 used, the label reads 2/3. The lower bound keeps the number
    // from going negative if the allowance is smaller than the number used.
    const left = Math.max(0, most - data.extra.refresh);
    this.refreshLab.text = `${left}/${most}`;
    this.refreshBtn.enabled = left > 0;
    // Looks at the unfiltered offers, so a purchase still permits a renewal when its cell is
    // hidden. The bundle isn't among them.
    this.hasBought = offers.some(({ buyCount }) => buyCount > 0);
    // The next midnight after the server's time, so a wrong device clock doesn't move the target.
    const midnight = startOfDay(GameModules.GameServer.serverTimeMilli) + DAY;
    this.dayLab.SetEndMilliTime(midnight, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }

  /**
   * Left for the owner to call, because drawing the offers doesn't mark them as seen.
   */
  markSeen = markSpecialsSeen;
}
