/*
 * Sells shop entries in a chosen number, either from the normal shop or from the shop of an
 * activity. The static show decides what a request leads to: a refusal, an immediate purchase, a
 * special window or this dialog. In the open dialog, numInput owns the number and reports each
 * change to setBuyCount, which draws costs and rewards and keeps the number for onBuy. Purchases
 * and changes of the player feed a new maximum into numInput, which reports back the same way.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import type { DisplayObject } from '../../engine';
import { showInColumns } from '../columns';
import { CostType } from '../currency';
import { unlessFight } from '../interruptions';
import { openWindow } from '../windows';
import { affordable, checkMaxBuyCnt, type Limits } from './buying';

/** An activity with a shop, and the player's purchases there. */
export interface ActivityPurchases {
  id: number;
  buyRecords: Record<string, number>;
}

/** Id of the shop entry that has its own window. */
const CURIOS = 1000023;
const MOST = 99;
const MOST_OF_SOME = 9999;

/** Purchase limit and previous purchases of an entry; undefined if it is not sold there. */
function purchasesOf(shopId: number, activity?: ActivityPurchases | null): Omit<Limits, 'cap'> | undefined {
  // The entry must exist in ShopConfig even when an activity sells it. The activity then supplies
  // its own limit and its own count of purchases.
  const row = GameModules.Config.ShopConfig?.[shopId];
  if (!row) return undefined;
  if (!activity) return { limit: row.limit, bought: GameModules.RechargeModel?.getBuyCount(row.id) ?? 0 };
  const entry = GameModules.Config.ActivityShopConfig?.[activity.id]?.[shopId];
  return entry && { limit: entry.limit, bought: activity.buyRecords[shopId] ?? 0 };
}

export interface CommonBuyItemPanel extends CommonBuyItemPanelSkin {}

/** Dialog for buying a chosen number of a shop entry. */
export class CommonBuyItemPanel extends BaseEuiView {
  private _shopId = 0;
  private activity: ActivityPurchases | null | undefined;
  private _buyCount = 0;
  private price = '';

  static checkMaxBuyCnt = checkMaxBuyCnt;

  /** Buys free entries immediately and opens the dialog for others. Returns whether the entry can be bought. */
  static show(shopId: number, count = 1, activity?: ActivityPurchases | null): boolean {
    const row = GameModules.Config.ShopConfig?.[shopId];
    const purchases = purchasesOf(shopId, activity);
    // Entries with a payId are refused here, as they are not paid for with items.
    if (!row || !purchases || (row.payId ?? 0) > 0) return false;
    // A limit of 0 means unlimited. With a limit of 5, the fifth purchase still passes and the
    // sixth is refused.
    if (purchases.limit > 0 && purchases.bought >= purchases.limit) return false;
    // An empty cost list marks a free entry. It is bought once, whatever count was asked for.
    if (!row.cost.length) GameModules.ShopModel?.sendBuyItem(shopId, 1);
    else if (shopId === CURIOS) openWindow('CuriosShowConvertPanel');
    else openWindow(CommonBuyItemPanel, shopId, count, activity);
    return true;
  }

  /** Refuses to open if the bag has no room. */
  static override openCheck(shopId: number): boolean {
    // Code 0 means that there is room; other codes select the tip that gives the reason.
    const code = GameModules.ShopModel?.checkPackageItemOverflow(shopId) ?? 0;
    if (code) tip(GameConst.PackageItemOverflowTips[code]);
    return !code;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.buyBtn, this.onBuy);
  }

  protected override OnOpen(shopId: number, count = 1, activity?: ActivityPurchases | null): void {
    this.commonWin.Title = this.buyBtn.label = text(30020080); // 购买
    const purchases = purchasesOf(shopId, activity);
    if (!purchases) {
      this.CloseSelf();
      return;
    }
    // Both fields must be set before most is read below, because the getter works from them.
    this._shopId = shopId;
    this.activity = activity;
    // Some prices rise with each purchase.
    this.observe(MessageDef.Shop_Buy_Item, this.playerChanged);
    const { most } = this;
    const limited = purchases.limit > 0;
    // The listener comes before the data: setting the data already reports a number, and that
    // report draws the costs for the first time.
    this.numInput.setNumChangeEvent(() => this.setBuyCount(this.numInput.nowNum));
    // If nothing can be bought, most is 0 and so is the number, despite the minimum of 1, because
    // NumInput applies the maximum last. Limited entries show the buttons for minimum and maximum,
    // unlimited ones those for steps of ten.
    this.numInput.data = {
      initNum: Math.min(count > 0 ? count : 1, most),
      minNum: 1,
      maxNum: most,
      isDark: true,
      isHideMaxMinBtn: !limited,
      isHideTenBtn: limited,
    };
  }

  protected override playerChanged(): void {
    // Setting the maximum calls the listener even if the number stays the same, so a risen price
    // is drawn too.
    this.numInput.maxNum = this.most;
  }

  /** Maximum number that the player can buy now. */
  private get most(): number {
    const { _shopId: id, activity } = this;
    const row = GameModules.Config.ShopConfig?.[id];
    const purchases = purchasesOf(id, activity);
    // Entries in this list may be bought up to 9999 at a time, others up to 99.
    const many = GameModules.Config.ShopBaseConfig?.shopOnceLimitIds?.includes(id);
    return row && purchases
      ? affordable(row, { ...purchases, cap: checkMaxBuyCnt(id, many ? MOST_OF_SOME : MOST) })
      : 0;
  }

  setBuyCount(count: number): void {
    const costs = GameModules.ShopModel?.getShopItemCost(this._shopId, count) ?? [];
    const { rewards = [] } = GameModules.Config.ShopConfig?.[this._shopId] ?? {};
    // The costs are compared as text, since a new array would differ even with equal contents.
    const price = JSON.stringify(costs);
    // A new price for the same number did not come from choosing another number, so the touches
    // are told that the button changed by itself.
    if (count === this._buyCount && price !== this.price) this.stage?.touches.changedByItself(this.buyBtn);
    this.price = price;
    this._buyCount = count;
    showInColumns(
      this.costList,
      costs.map((cost) => ({ costId: cost.id, costCount: cost.count, costType: CostType.Prop })),
      3,
    );
    showInColumns(
      this.itemList,
      rewards.map((reward) => ({ id: reward.id, count: reward.count * count })),
      3,
    );
  }

  private onBuy(): void {
    // Copies, because askAgain can run after this dialog has closed or opened for another entry.
    const { _shopId: id, _buyCount: count, activity } = this;
    const askAgain = unlessFight(() => {
      tip(say('价格已变，请重新确认'));
      // The player may already be buying something else.
      if (!GameModules.ViewManager.isShow(CommonBuyItemPanel))
        PopPanelMgr.ins().openOffer(() => CommonBuyItemPanel.show(id, count, activity));
    });
    // The offer made by askAgain goes through show again, so limits and price are read afresh.
    GameModules.ShopModel?.buyInTurn(id, count, askAgain);
    this.CloseSelf();
  }

  /** Components that tutorials point to. */
  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.buyBtn };
  }
}
