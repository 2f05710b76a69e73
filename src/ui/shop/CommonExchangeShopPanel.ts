/*
 * Shows goods in rows of three cells and lets the player buy them. `updateContent` drives
 * everything: it gets the goods, turns them into records with purchase counts, sorts them and
 * passes them in rows to the list, whose group cells pass each record on to a cell. A cell starts
 * a payment or opens the purchase dialog, and the events observed by the panel then lead to a new
 * `updateContent`. Derived classes replace single steps of this path, mostly where goods and
 * counts come from.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { DisplayObject } from '../../engine';
import { CostType, CurrencyItem } from '../currency';
import { CountDownLabel } from '../progress';
import type { ShopRow } from '../rows';
import { CommonBuyItemPanel } from '../trade/CommonBuyItemPanel';
import { limitFlow } from './packs';

/** Goods of a small shop. */
export interface ShopEntry extends ShopRow {
  limitType: number;
  isSoldOut?: boolean;
  priority?: number;
}

/**
 * Keeps the limit apart from `cfg`, so that an activity can combine its own limit and count with a
 * general shop row.
 */
export interface ShopRecord {
  cfg: ShopEntry;
  limit: number;
  limitType: number;
  buyCnt: number;
  /** Data of the activity that sells it. */
  getActData?(): unknown;
  /** Called before a purchase, to warn the player. */
  warn?(): void;
}

const COLUMNS = 3;

/** Identifies the goods of a row. Some cost money, and are paid without a dialog. */
export const idsOf = (row: readonly ShopRecord[]): string => String(row.map(({ cfg }) => cfg.id));

/** Whether the player already owns everything in the purchase. */
const nothingNew = (id: number): boolean => GameModules.ShopModel?.checkPackageDuplicate(id) === false;
const bought = (id: number): number => GameModules.RechargeModel?.getBuyCount(id) ?? 0;
const show = Util.setIncludeInLayoutVisible;

/**
 * Merges the parts of the skin into the class type, so that fields such as `buyBtn` are known
 * without being declared again.
 */
export interface CommonExchangeShopItem extends CommonExchangeShopItemSkin {}
/** Cell with one thing for sale. */
export class CommonExchangeShopItem extends ItemRenderer<ShopRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(this.buy, this);
  }

  protected override dataChanged(): void {
    const { cfg } = this.data;
    // Only the first reward is shown, and the goods must have at least one, since its id is read
    // without a check.
    const [reward] = cfg.rewards;
    const name = text(GameModules.Config.AssetsConfig?.[reward.id]?.name ?? 0);
    this.nameLab.text = name;
    // Names of more than 6 characters get smaller letters: 6 characters are shown at 22, 7 at 18.
    this.nameLab.size = name.length > 6 ? 18 : 22;
    this.item.data = reward;
    this.showPrice(cfg);
    this.showLimit();
  }

  private showPrice({ id, payId = 0, cost, costAgain }: ShopEntry): void {
    if (payId > 0) {
      this.buyBtn.setPriceById(payId);
      return;
    }
    const times = bought(id);
    // The first purchase costs `cost`, later ones follow `costAgain`, whose last step then
    // repeats. With three steps, 1 earlier purchase selects index 0, and 5 earlier purchases
    // select index 2.
    const again = times > 0 && costAgain?.length ? costAgain[Math.min(times, costAgain.length) - 1] : cost;
    const [price] = again;
    // The button has room for one currency, so only the first stack of the price is shown. An
    // empty price means free.
    if (price) this.buyBtn.setCostData({ costType: CostType.Prop, costId: price.id, costCount: price.count });
    else this.buyBtn.setFree();
  }

  private showLimit(): void {
    const { cfg, limit, limitType, buyCnt } = this.data;
    show(this.propLab, !!limitType);
    // With a limit of 5 and 3 purchases, 2 are left. `Math.max` keeps the number at 0 if more were
    // bought than the limit allows.
    const left = nothingNew(cfg.id) || cfg.isSoldOut ? 0 : Math.max(0, limit - buyCnt);
    // Set before the early return below, so that a cell that changes from sold-out goods to goods
    // without a limit type hides the sign and enables its button again.
    this.shellOutGr.visible = !!limitType && left === 0;
    this.buyBtn.enabled = !this.shellOutGr.visible;
    if (!limitType) return;
    this.propLab.textFlow = limitFlow(limitType, left);
  }

  private buy(): void {
    const { cfg, getActData, warn } = this.data;
    // Runs before either way of buying and has no result, so it cannot stop the purchase.
    warn?.();
    if ((cfg.payId ?? 0) > 0) GameModules.RechargeModel?.sendRecharge(cfg.payId!);
    else CommonBuyItemPanel.show(cfg.id, 1, getActData?.() as never);
  }
}

export interface CommonExchangeShopGroupItem extends CommonExchangeShopGroupItemSkin {}
/** A row of such cells. */
export class CommonExchangeShopGroupItem extends ItemRenderer<ShopRecord[]> {
  protected override dataChanged(): void {
    this.list.updateData(this.data);
  }
}

export interface CommonExchangeShopPanel extends CommonExchangeShopPanelSkin {}
/** Base of small shops. Derived classes define goods, currencies and closing time. */
export class CommonExchangeShopPanel extends BaseEuiView {
  private records: ShopRecord[] = [];

  /**
   * The cell classes must be set before the lists get data, and events are observed last, after
   * the first content is in place.
   */
  protected override OnOpen(..._args: unknown[]): void {
    show(this.countDownGroup, false);
    this.initItemRender();
    this.initCurrencyItemList();
    this.initViewUI();
    this.updateContent();
    this.initEvent();
  }

  protected override playerChanged(): void {
    this.updateContent();
  }

  // ---- to override

  getShopCfgList(): ShopEntry[] {
    return [];
  }

  handleDataList(entries: readonly ShopEntry[]): ShopRecord[] {
    return entries.map((cfg) => ({ cfg, limit: cfg.limit, limitType: cfg.limitType, buyCnt: bought(cfg.id) }));
  }

  /** Sets the cell classes. */
  protected initItemRender(): void {
    this.currencyItemList.itemRenderer = CurrencyItem;
    this.list.itemRenderer = CommonExchangeShopGroupItem;
  }

  protected initCurrencyItemList(): void {
    this.currencyItemList.updateData([]);
  }

  protected initViewUI(): void {}

  protected initEvent(): void {
    for (const event of ['Shop_Buy_Item', 'Recharge_Info_Update']) this.observe(event, () => this.updateContent());
  }

  /** Shows a countdown to the closing time in ms. */
  protected initCountDown(end: number): void {
    // An end of 0 or less hides the countdown. Otherwise the panel closes itself when the time is
    // up.
    show(this.countDownGroup, end > 0);
    if (end <= 0) return;
    this.countDownTime.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.countDownTime.SetCallbackFunc(this.CloseSelf, this);
  }

  // ---- the list

  updateContent(fresh = false): void {
    // `sort` changes the array in place. `handleDataList` therefore has to return a new one, as
    // `map` does here, or the order of the source would change too.
    this.records = this.handleDataList(this.getShopCfgList()).sort((a, b) => this.shopSort(a, b));
    this.updateList(fresh);
  }

  updateList(fresh = false): void {
    // Seven records give rows of 3, 3 and 1. No records give no rows.
    const rows = Array.from({ length: Math.ceil(this.records.length / COLUMNS) }, (_, i) =>
      this.records.slice(i * COLUMNS, (i + 1) * COLUMNS),
    );
    // The key of a row consists of the ids of its goods, such as "11,12,13", so it changes when
    // sorting moves goods to another row.
    this.list.replaceRows(rows, idsOf, { renew: fresh });
  }

  /** Target 1 is the button of the first thing for sale. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // The list may still be empty, in which case target 1 is undefined.
    const [group] = this.list.children as CommonExchangeShopGroupItem[];
    const [item] = (group?.list.children ?? []) as CommonExchangeShopItem[];
    return { 1: item?.buyBtn };
  }

  /** Sorts available goods before sold-out ones. */
  shopSort(a: ShopRecord, b: ShopRecord): number {
    // A limit of 0 counts as no limit here, so such goods are finished only if they would give the
    // player nothing new.
    const finished = ({ cfg, limit, buyCnt }: ShopRecord) =>
      Number((limit > 0 && buyCnt >= limit) || nothingNew(cfg.id));
    // Each difference of 0 passes the decision on to the next one: availability, then lower
    // priority, then lower id.
    return finished(a) - finished(b) || (a.cfg.priority ?? 0) - (b.cfg.priority ?? 0) || a.cfg.id - b.cfg.id;
  }
}

/** Shop that receives its goods and currencies when it is opened. */
export class ExchangeShop extends CommonExchangeShopPanel {
  private entries: ShopEntry[] = [];
  private currencies: number[] = [];

  /**
   * The fields must be filled before the call of the base method, which already reads them through
   * `getShopCfgList` and `initCurrencyItemList`.
   */
  protected override OnOpen(entries: ShopEntry[] = [], currencies: number[] = [], ...more: unknown[]): void {
    this.entries = entries;
    this.currencies = currencies;
    super.OnOpen(...more);
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData(this.currencies.map((itemId) => ({ itemId })));
  }

  override getShopCfgList(): ShopEntry[] {
    return this.entries;
  }
}
