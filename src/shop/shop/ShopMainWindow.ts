/*
 * Shows the shop as one window with tabs, built from a fixed table of pages. A page's position in
 * that table is its tab index throughout, so a page that is not offered is hidden but keeps its
 * place. Opening and resuming both turn the wanted page into such an index and the jump value into
 * a shop entry. Opening passes the entry on in the tab's data, while resuming hands it to the
 * existing page.
 */
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { treeWith } from '../../core/red/trees';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CommonWindowBg, TabView } from '../../ui/window';
import { entriesOf } from './pages/entries';
import { ShopDiamondPanel } from './pages/ShopDiamondPanel';
import { ShopExchangePanel } from './pages/ShopExchangePanel';
import { ShopGoodsPanel } from './pages/ShopGoodsPanel';
import { ShopLimitPanel } from './pages/ShopLimitPanel';
import type { ShopPage } from './pages/ShopPage';
import { ShopSpecialPanel } from './pages/ShopSpecialPanel';
import { ShopTab } from './rows';
import { shopRow } from './tables';

type PageClass = new () => ShopPage;

interface Page {
  type: ShopTab;
  page: PageClass;
  /** Default: always shown. */
  isOffered?(): boolean;
}

const inReview = (): boolean => !!AppInfo.ckState;
/**
 * Callers may pass positions in this list as numbers, so reordering it changes where their jumps
 * lead.
 */
const PAGES: readonly Page[] = [
  { type: ShopTab.Diamonds, page: ShopDiamondPanel },
  { type: ShopTab.Goods, page: ShopGoodsPanel },
  { type: ShopTab.Limited, page: ShopLimitPanel, isOffered: () => !inReview() },
  { type: ShopTab.Special, page: ShopSpecialPanel, isOffered: () => !inReview() && ShopSpecialPanel.hasOffers() },
  { type: ShopTab.Exchange, page: ShopExchangePanel, isOffered: () => entriesOf(ShopTab.Exchange).length > 0 },
];

/** Returns the index of a page, which is given by its index or its class. */
function checkOpenIdx(wanted: number | PageClass = 0): number {
  // The first page has no isOffered condition, so it can be shown in this state too.
  if (inReview()) return 0;
  const at = typeof wanted === 'number' ? wanted : PAGES.findIndex(({ page }) => page === wanted);
  // An unknown class gives -1, which is not a key of the array, so page 0 opens. An index of 7
  // ends there as well, while 3 is kept.
  return at in PAGES ? at : 0;
}

/** Converts a jump value to a shop entry. The value can also be the sold item. */
function getJumpToShopId(index: number, value: number): number {
  const { type } = PAGES[index];
  // An existing entry id wins over an item with the same number. On the goods page the value is
  // never looked up as an item.
  if (type === ShopTab.Goods || shopRow(value)) return value;
  return GameModules.ShopModel.getShopConfigByItemId(value, type)?.id ?? value;
}

export interface ShopMainWindow extends ShopMainWindowSkin {}
/** The shop. It opens on any of its pages, and there on any entry. */
export class ShopMainWindow extends BaseEuiView {
  static override IS_FULL = true;

  /** Why a page does not show an item yet; empty if it does, or if the item is not sold there. */
  static lockOf(page: number, item: number): string {
    const { ShopModel: shop, UnlockSystem: systems } = GameModules;
    // An item can be sold by several entries, and one with fulfilled conditions is enough. An
    // entry without showConds counts with an empty list.
    const gates = shop
      .getCfgListByTab(PAGES[page]?.type)
      .filter(({ rewards }) => rewards.some(({ id }) => id === item))
      .map(({ showConds = [] }) => showConds);
    // The length check matters because an item that is not sold here has no gates, and would
    // otherwise count as locked with no gate to explain it.
    const isLocked = gates.length > 0 && !gates.some((gate) => systems.checkConditions(gate));
    return isLocked ? systems.getConditionsTip(gates[0]) : '';
  }

  protected override OnOpen(wanted?: number | PageClass, value?: number): void {
    const opened = checkOpenIdx(wanted);
    const { shopTabName = {} } = GameModules.Config.ShopBaseConfig ?? {};
    // Pages without isOffered yield undefined here, which differs from false, so they stay
    // visible.
    const tabs = PAGES.map(({ type, page, isOffered }, i) =>
      TabView.CreateTabViewData(page, {
        name: shopTabName[type],
        notShow: isOffered?.() === false,
        shopId: i === opened && value ? getJumpToShopId(i, value) : undefined,
      }),
    );
    this.commonWin.TabMaxCount = tabs.length;
    this.commonWin.SetTabView(tabs);
    this.AddEvent(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, this.showCurrencies, this, this.commonWin);
    this.commonWin.OnAdded(this, opened);
    // Must follow OnAdded, which receives the opened index, because the currencies depend on the
    // selected tab.
    this.showCurrencies();
  }

  /** A new day brings offers back. */
  protected override playerChanged(): void {
    const { viewStack } = this.commonWin;
    if (!(viewStack instanceof TabView)) return;
    // Tabs are only brought back here, never hidden. The indexes match because OnOpen creates one
    // tab for each entry of PAGES.
    for (const [i, { isOffered }] of PAGES.entries())
      if (viewStack.childrenDatas[i].notShow && isOffered?.()) viewStack.UpdateTabShowState(i, true);
  }

  protected override initRedTarget(): void {
    const tab = this.commonWin.childrenTabBar?.getElementAt(PAGES.findIndex(({ type }) => type === ShopTab.Limited));
    if (tab) this.bindRedNode(treeWith('ShopLimitTab'), 'ShopLimitTab', tab);
  }

  protected override OnResume(wanted?: number | PageClass, value?: number): void {
    const index = checkOpenIdx(wanted);
    this.SetTableIndex(index);
    const page = this.getSubViewByIndex(index) as ShopPage | null;
    // Without a value, or with 0, the page is not asked to show an entry first.
    if (value) page?.showFirst(getJumpToShopId(index, value));
  }

  private showCurrencies(): void {
    const { RechargeModel: recharge } = GameModules;
    const { type } = PAGES[this.commonWin.GetSelectedIndex()];
    const usual = [Item.Jade, recharge.getTokenId(recharge.getRechargeArea())];
    // Pages missing from this map show jade and the token of the current recharge area.
    const ids = { [ShopTab.Diamonds]: [Item.Jade], [ShopTab.Exchange]: [Item.Affinity] }[type as number] ?? usual;
    this.commonWin.currencyItemList!.updateData(ids.map((itemId) => ({ itemId })));
  }
}
