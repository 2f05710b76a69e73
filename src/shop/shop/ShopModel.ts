/*
 * Groups the shop's config entries by tab and type, works out prices and availability, and sends
 * purchases to the server. A purchase has to pass `mayBuy`, is marked in `buying` while it waits,
 * and on success reaches `onBought`, which updates the buy counts before it dispatches
 * `Shop_Buy_Item`. Those counts live in `RechargeModel`, and limits, prices and sorting read them
 * there on each call. Delayed offers keep their own times: `checkUnlockByShopId` starts a delay
 * and a timer announces its end. `initCheckTriggerData` has to run before the first such check, or
 * offers unlocked before login would be delayed too.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { PendingRequests } from '../../core/records/PendingRequests';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PushId, RequestId } from '../../net/protocol/messages';
import { noRoomFor } from '../../social/mail/stores';
import { CostType } from '../../ui/currency';
import { type RewardInfo, rewardList, tellBelowRewards } from '../../ui/popups/rewards/rewardList';
import type { Condition, Stack } from '../../ui/rows';
import { BuyRecords } from './buyRecords';
import { bringsNews, duplicateItems, isWaste } from './duplicates';
import { PackModel } from './PackModel';
import { getPrivilegeAddMaxNum, getPrivilegeParam, getShopPackPrivilegeList } from './privileges';
import { type ShopRow, ShopTab, ShopType } from './rows';
import { costOf } from './rules';
import { assetsRow, shopRow } from './tables';

/**
 * `ids` belongs to the reply to `buySeveral`; the reply to `buy` has only the rewards.
 */
interface Bought {
  ids?: number[];
  rewardInfo?: RewardInfo;
}

type Done = (reply: Bought) => void;

/** Offer types that are delayed after being unlocked. */
const LandCheckPackageType: (number | undefined)[] = [ShopType.FirstRecharge];
const [CLOSED_OFFER, SEVENTH_DAY_OFFER, SEVENTH_DAY] = [11000018, 11000003, 999];
/** Pack offered when the farm's mice are used up. */
const MICE = { shopId: 104, packTag: 12, packParam: 11000521 };
/**
 * Asset type, and also the overflow kind with which `mayBuy` looks up its tip.
 */
const DRESS_PIECE = 33;
const HERO = 21;
const HERO_GAINED = 30036062; // 新的英灵已加入英灵殿

const boughtOf = (shopId: number): number => GameModules.RechargeModel.getBuyCount(shopId);
/**
 * Lower priority numbers come first, then lower ids.
 */
const bySale = (a: ShopRow, b: ShopRow): number => a.priority - b.priority || a.id - b.id;

/**
 * Keeps the order of `rows` within each group, so rows that are sorted beforehand give sorted
 * groups.
 */
function grouped(rows: readonly ShopRow[], keyOf: (row: ShopRow) => number): Map<number, ShopRow[]> {
  const groups = new Map<number, ShopRow[]>();
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row]);
  return groups;
}

/** Shop entries, prices and purchases. */
export class ShopModel extends PackModel {
  static getPrivilegeParam = getPrivilegeParam;
  static getShopPackPrivilegeList = getShopPackPrivilegeList;
  static getPrivilegeAddMaxNum = getPrivilegeAddMaxNum;

  private _shopTabCfgMap = new Map<number, ShopRow[]>();
  private _shopTypeCfgMap = new Map<number, ShopRow[]>();
  /** Time in ms at which an offer counts as unlocked. */
  private readonly _shopPackageCheckTrigger: Record<number, number> = {};
  private readonly buyRecords = new BuyRecords();
  /** Entries with a pending purchase, so that a double tap does not buy twice. */
  private readonly buying = new PendingRequests();

  constructor() {
    super();
    this.regNetMsg(PushId.buyCounts, this.onRefreshBuycount);
  }

  protected override Init(): void {
    // `filter` makes a new array, so the sort below does not reorder its source.
    const rows = records(GameModules.Config.ShopConfig).filter((row) => row !== undefined);
    rows.sort(bySale);
    this._shopTabCfgMap = grouped(rows, ({ tab }) => tab);
    // Entries without a type are filed under 0.
    this._shopTypeCfgMap = grouped(rows, ({ type = 0 }) => type);
  }

  // ---- shop entries

  getCfgListByTab(tab: number): ShopRow[] {
    // This is the stored array itself. A caller that wants to sort it must copy it first, or it
    // reorders the tab for every other caller.
    return this._shopTabCfgMap.get(tab) ?? [];
  }

  getCfgListByType(type: number): ShopRow[] {
    return this._shopTypeCfgMap.get(type) ?? [];
  }

  getCfgById(shopId: number): ShopRow | undefined {
    return shopRow(shopId);
  }

  getShopConfigByItemId(item: number, tab: number): ShopRow | undefined {
    // Only the first reward counts. If several entries sell the item, the first in sale order is
    // taken.
    return this.getCfgListByTab(tab).find(({ rewards }) => rewards[0]?.id === item);
  }

  getUnlockConditionsByShopId(shopId: number): Condition[] {
    return shopRow(shopId)?.conditions ?? [];
  }

  /** Available entries first. */
  shopSort(a: ShopRow, b: ShopRow): number {
    // Gives 1 for entries that are used up or bring nothing new, so that the subtraction below
    // moves them to the end. A limit of 0 means no limit. With limit 3 and 3 bought the result is
    // 1; with 2 bought, `bringsNews` decides.
    const isOver = (row: ShopRow) => Number((row.limit > 0 && boughtOf(row.id) >= row.limit) || !bringsNews(row));
    return isOver(a) - isOver(b) || bySale(a, b);
  }

  // ---- prices

  getShopItemCost(shopId: number, count: number): Stack[] {
    const row = shopRow(shopId);
    // The price can depend on earlier purchases, so callers should ask again after each one. An
    // unknown entry gives an empty list, which looks like a free one; `canOfferItem` rejects it
    // separately.
    return row ? costOf(row, boughtOf(shopId), count) : [];
  }

  static getGoodsCostType(shopId: number): CostType {
    const row = shopRow(shopId);
    // A pay id wins over item costs. An unknown entry ends up as FREE.
    if ((row?.payId ?? 0) > 0) return CostType.RMB;
    return row?.cost.length ? CostType.Prop : CostType.FREE;
  }

  canOfferItem(shopId: number, count = 1, checkLimit = true, showTips = false): boolean {
    const row = shopRow(shopId);
    // With limit 5 and 4 bought, a count of 1 passes, as 5 is not above 5, and a count of 2 fails.
    if (!row || (checkLimit && row.limit > 0 && boughtOf(shopId) + count > row.limit)) return false;
    const { packTag, packParam } = shopId === MICE.shopId ? MICE : { packTag: 0, packParam: 0 };
    // An entry without item costs passes, as `every` is true for an empty list. Otherwise the
    // check stops at the first cost that the player cannot meet.
    return this.getShopItemCost(shopId, count).every((cost) =>
      GameModules.ItemModel.checkItemEnough(cost.id, cost.count, showTips, 1, packTag, packParam),
    );
  }

  // ---- buying

  /**
   * Buys an entry, after an earlier purchase of it has ended. For purchases that the player has confirmed, which are no double taps. If the
   * earlier purchase has changed the price, calls `changed` instead.
   */
  buyInTurn(shopId: number, count: number, changed: () => void): void {
    // Compared as text, because two arrays with equal content are still different objects.
    const price = (): string => JSON.stringify(this.getShopItemCost(shopId, count));
    const confirmed = price();
    this.buying.runAfter(shopId, () => {
      if (price() === confirmed) this.sendBuyItem(shopId, count);
      else changed();
    });
  }

  /** `failed` runs when nothing is bought, also when nothing was sent. */
  sendBuyItem(shopId: number, count = 1, showRewards = true, done?: Done, failed?: () => void): void {
    // The pending purchase is tested first, so a second tap ends here without the tips that
    // `mayBuy` can show.
    if (this.buying.has(shopId) || !this.mayBuy({ [shopId]: count })) {
      failed?.();
      return;
    }
    // Marked before the request goes out, so that a tap during the wait already finds it.
    this.buying.add(shopId);
    const bought = (reply: Bought): void =>
      this.buying.finish(shopId, () => this.onBought({ [shopId]: count }, reply, showRewards, done));
    // A refusal has to clear the mark as well, or the entry would stay blocked.
    const refused = (): void => {
      this.buying.drop(shopId);
      failed?.();
    };
    this.ask(RequestId.buy, { id: shopId, count }, null, bought, refused);
  }

  sendMultiBuyItem(require: Record<number, number>, showRewards = true, done?: Done): void {
    const ids = Object.keys(require).map(Number);
    // One pending entry stops the whole batch, and `done` is not called then.
    if (ids.some((id) => this.buying.has(id)) || !this.mayBuy(require)) return;
    for (const id of ids) this.buying.add(id);
    const refused = (): void => {
      for (const id of ids) this.buying.drop(id);
    };
    // The counts follow `reply.ids`, not the request: after asking for {7: 2, 8: 1}, a reply with
    // ids [7] records {7: 2}. The marks of all requested entries are cleared either way.
    const bought = (reply: Bought): void => {
      for (const id of ids) this.buying.finish(id);
      this.onBought(
        Object.fromEntries((reply.ids ?? []).map((id) => [id, require[id] ?? 0])),
        reply,
        showRewards,
        done,
      );
    };
    this.ask(RequestId.buySeveral, { require }, null, bought, refused);
  }

  private mayBuy(counts: Record<number, number>): boolean {
    const ids = Object.keys(counts).map(Number);
    if (!ids.every((id) => this.canOfferItem(id, counts[id], true, true))) return false;
    // Overflow kinds are nonzero, so `find` gives the first one, or undefined if everything fits.
    const overflow = ids.map((id) => this.checkPackageItemOverflow(id)).find((kind) => kind);
    if (overflow) tip(GameConst.PackageItemOverflowTips[overflow]);
    return !overflow;
  }

  private onBought(counts: Record<number, number>, reply: Bought, showRewards: boolean, done?: Done): void {
    // The counts come first, because the views, `done` and the listeners below may read them.
    for (const id of Object.keys(counts).map(Number)) {
      GameModules.RechargeModel.addRecords(id, counts[id]);
      this.saveLocalBuyRecord(id, GameModules.GameServer.serverTimeMilli);
    }
    const rewards = registry.get('GetRewardView');
    if (showRewards) {
      rewards?.Open(reply.rewardInfo);
      rewards?.CheckOpenSpGetView(reply.rewardInfo, false);
    }
    const received = rewardList(reply.rewardInfo);
    if (received.some(({ id }) => assetsRow(id)?.type === HERO)) tellBelowRewards(HERO_GAINED);
    // Goods for a full store arrive by mail.
    const full = !received.length && noRoomFor(Object.keys(counts).flatMap((id) => shopRow(Number(id))?.rewards ?? []));
    if (full) tip(full);
    done?.(reply);
    dispatch(MessageDef.Shop_Buy_Item);
  }

  /**
   * Takes over counts pushed by the server. It sends the same event as a purchase, so listeners
   * need only one way to refresh.
   */
  private onRefreshBuycount({ records }: { records: Record<number, number> }): void {
    GameModules.RechargeModel.updateBuyCount(records);
    dispatch(MessageDef.Shop_Buy_Item);
  }

  saveLocalBuyRecord(shopId: number, time: number): void {
    this.buyRecords.save(shopId, time);
  }

  checkYesterdayBuy(shopId: number): boolean {
    return this.buyRecords.wasYesterday(shopId);
  }

  // ---- quick purchase of missing items

  checkCanQuickBuy(item: number, tab: number): boolean {
    const row = this.getShopConfigByItemId(item, tab);
    return !!row && this.canOfferItem(row.id);
  }

  /** Offers to buy missing items, if the shop sells them for other items. */
  checkQuickBuyShopItem(item: number, need: number, least = 1): boolean {
    const row = this.getShopConfigByItemId(item, ShopTab.Diamonds);
    if (!row?.cost.length || !this.checkUnlockByShopId(row.id)) return false;
    if (!GameModules.UnlockSystem.checkConditions(row.showConds ?? [])) return false;
    const missing = need - GameModules.ItemModel.GetItemCount(item);
    // Rounds up to whole packs: with 25 needed, 4 owned and 10 per pack, 21 are missing and the
    // count is 3. If nothing is missing, `least` applies.
    const count = Math.max(least, Math.ceil(missing / row.rewards[0].count));
    return !!registry.get('CommonBuyItemPanel')?.show(row.id, count);
  }

  // ---- usefulness of a purchase

  /** Kind of goods that does not fit into the bag; 0 if there is room for everything. */
  checkPackageItemOverflow(shopId: number): number {
    const isFull = ({ id }: Stack): boolean => {
      const { type, param = 0 } = assetsRow(id) ?? {};
      // Other goods, and pieces without a `param`, count as fitting.
      if (type !== DRESS_PIECE || !param) return false;
      // If the look takes 30 pieces, a player with 30 is full and one with 29 is not.
      return GameModules.ItemModel.GetItemCount(id) >= GameModules.FashionModel.getFashionPieceCount(param, id);
    };
    return shopRow(shopId)?.rewards.some(isFull) ? DRESS_PIECE : 0;
  }

  /**
   * Called for its effect: `duplicateItems` stores its result in the row, where later checks find
   * it.
   */
  calculatePackageDuplicate(shopId: number): void {
    const row = shopRow(shopId);
    if (row) duplicateItems(row);
  }

  /** False if the entry contains only looks, and the player owns all of them. */
  checkPackageDuplicate(shopId: number): boolean {
    const row = shopRow(shopId);
    return !!row && bringsNews(row);
  }

  /** Whether a red dot may point to an entry. The player can try to buy others, too: only the server refuses them. */
  isUseful(shopId: number): boolean {
    const row = shopRow(shopId);
    return !!row && bringsNews(row) && !isWaste(row);
  }

  // ---- availability

  /** Offers that are already unlocked at login need no delay. */
  initCheckTriggerData(): void {
    // `??=` keeps a delay that is already running, so a repeated call does not cut it short.
    for (const { id, conditions } of LandCheckPackageType.flatMap((type) => this.getCfgListByType(type ?? 0)))
      if (GameModules.UnlockSystem.checkConditions(conditions)) this._shopPackageCheckTrigger[id] ??= 0;
  }

  /**
   * More than a query: for delayed offer types the first check after unlocking starts the delay.
   * Pass false for `useCooldown` to test the conditions alone.
   */
  checkUnlockByShopId(shopId: number, useCooldown = true): boolean {
    const row = shopRow(shopId);
    if (!row || !GameModules.UnlockSystem.checkConditions(row.conditions)) return false;
    if (!useCooldown || !LandCheckPackageType.includes(row.type)) return true;
    const now = GameModules.GameServer.serverTimeMilli;
    const from = this._shopPackageCheckTrigger[shopId];
    if (from !== undefined) return from <= now;
    // `cd` is in seconds. With `cd` 60 at time 1,000,000 the offer is stored with 1,060,000 and
    // stays unavailable until then. Without `cd`, 0 is stored and the offer is available at once.
    const wait = (row.cd ?? 0) * 1000;
    this._shopPackageCheckTrigger[shopId] = wait && now + wait;
    if (wait) this.setDoTimer();
    return !wait;
  }

  /** Notifies the icons when the next delayed offer becomes available. */
  private setDoTimer(): void {
    const now = GameModules.GameServer.serverTimeMilli;
    // A time equal to `now` already counts as available, so only later ones matter. If there are
    // none, `Math.min` gives Infinity and no timer is set.
    const next = Math.min(...Object.values(this._shopPackageCheckTrigger).filter((time) => time > now));
    if (next < Number.POSITIVE_INFINITY) TimerManager.ins().doTimer(next - now, 1, this.onCooldownEnd, this);
  }

  private onCooldownEnd(): void {
    dispatch(MessageDef.FIRST_RECHARGE_SHOWED_LIST_UPDATE);
    // A timer covers only the nearest time, so the one for the next offer is set here.
    this.setDoTimer();
  }

  getFirstRechargeIdList(): number[] {
    const seventh = GameModules.ActivityModel.getFirstAvailableActivityByType(SEVENTH_DAY);
    // A purchase of the entry in `preId` opens its successor at once, without conditions or delay.
    // `checkUnlockByShopId` stands last because it can start a delay, which must not happen for
    // offers that are closed or already bought.
    const isOnSale = ({ id, type, preId = -1 }: ShopRow): boolean =>
      type === ShopType.FirstRecharge &&
      id !== CLOSED_OFFER &&
      !(id === SEVENTH_DAY_OFFER && seventh?.allRewardClaimed()) &&
      !boughtOf(id) &&
      ((preId !== -1 && boughtOf(preId) > 0) || this.checkUnlockByShopId(id));
    return this.getCfgListByTab(ShopTab.FirstRecharge)
      .filter(isOnSale)
      .map(({ id }) => id);
  }

  sendGetMonthcardsReward(card: number): void {
    this.askPerRow(RequestId.monthCardRewards, { id: card }, null, ({ rewardInfo }) =>
      registry.get('GetRewardView')?.Open(rewardInfo),
    );
  }
}
