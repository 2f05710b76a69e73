/*
 * Runs the event's exchange shop with a tab for rewards and a tab for supplies. The chosen tab
 * index selects the shop type, from which the base panel's content is listed. Supplies are offered
 * until the last fight; a timer then removes their tab while the panel is open. Red points invite
 * the player to the shop until closing it records the visit for this login.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees, treeWith } from '../../../core/red/trees';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow, seen } from '../../../ui/entries/questions';
import {
  CommonExchangeShopGroupItem,
  CommonExchangeShopItem,
  CommonExchangeShopPanel,
  exchangesOf,
  type ShopEntry,
} from '../../../ui/shop';
import { priceOf } from '../../../ui/trade/buying';
import { lastFightEnd } from './types';

/**
 * Shared by the login record, the red point and the name of the update message, so these must
 * change together.
 */
const KEY = 'CrossRivalShop';
const JADE = 1;
const [REWARDS, SUPPLIES] = [21, 22];
/** Merit points and jade. */
const CURRENCIES = [311, JADE];
const NAMES: Readonly<Record<number, number>> = {
  [REWARDS]: 30104020, // 功勋兑换
  [SUPPLIES]: 30104021, // 争锋补给
};

const nameOf = (tab: number): string => text(NAMES[tab] ?? NAMES[REWARDS]);
const bought = (shopId: number): number => GameModules.RechargeModel?.getBuyCount(shopId) ?? 0;

/**
 * A limit counts if `limitType` is set: with limit 5, the fifth purchase sells the entry out. The
 * comparison with false matters, because a missing shop model yields undefined and must not mark
 * everything as sold out.
 */
const isSoldOut = ({ id, limit = 0, limitType }: { id: number; limit?: number; limitType?: number }): boolean =>
  (!!limitType && bought(id) >= limit) || GameModules.ShopModel?.isUseful(id) === false;

export class CrossRivalShopItem extends CommonExchangeShopItem {
  protected override dataChanged(): void {
    super.dataChanged();
    const { cfg } = this.data;
    const isForJade = cfg.cost.length === 1 && cfg.cost[0].id === JADE;
    // The red point needs a first visit in this login, an entry still on sale, a price other than
    // jade alone, and enough items to pay it.
    const attracts =
      !seen(KEY) && !isSoldOut(cfg) && !isForJade && GameModules.ItemModel.checkItemsEnough(cfg.cost, false);
    UIUtils.ShowRedPoint(this.buyBtn, attracts);
  }
}

export class CrossRivalShopGroupItem extends CommonExchangeShopGroupItem {}

export interface CrossRivalExchangeShopTab extends CrossRivalExchangeShopTabSkin {}
export class CrossRivalExchangeShopTab extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.nameLab.text = nameOf(this.data);
  }
}

export interface CrossRivalExchangeShopPanel extends CrossRivalExchangeShopPanelSkin {}
/** Sells rewards for merit points, and items for the map until the last fight. */
export class CrossRivalExchangeShopPanel extends CommonExchangeShopPanel {
  private tabIndex = -1;
  /**
   * Indexes of the tab bar point into this list. Rewards come first, so index 0 stays right when
   * the supplies tab is removed.
   */
  private readonly tabTypes = [REWARDS, SUPPLIES];

  static checkShowRedPoint(): boolean {
    const { UnlockSystem, CrossRivalModel } = GameModules;
    return UnlockSystem.isSystemUnlock(System.RivalMap) && CrossRivalModel.checkActivityIsOpen() && !seen(KEY);
  }

  /**
   * Adds to the general check that at least one reward can be paid for now. The price is that of
   * the next purchase: after two purchases, the third is priced.
   */
  static checkShowRedPoint_1(): boolean {
    return (
      CrossRivalExchangeShopPanel.checkShowRedPoint() &&
      exchangesOf(REWARDS).some(
        (row) =>
          !isSoldOut(row) && GameModules.ItemModel.checkItemsEnough([...priceOf(row, bought(row.id) + 1)], false),
      )
    );
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.tabBar, ({ itemIndex }: ItemTapEvent) => this.changeTabIdx(itemIndex));
  }

  /**
   * The tabs are filled first, because selecting one and fetching the first element need them.
   * `tabIndex` is set before the base class opens, so a list built there already belongs to the
   * right tab.
   */
  protected override OnOpen(tab = 0, ...more: unknown[]): void {
    const left = lastFightEnd() - GameServer.serverTimeMilli;
    this.showTabs(left > 0 ? this.tabTypes : [REWARDS]);
    if (left > 0) TimerManager.ins().doTimer(left, 1, this.endSupplies, this);
    this.tabIndex = tab;
    super.OnOpen(...more);
    this.tabBar.selectedIndex = tab;
    this.commonWin.Title = nameOf(this.tabTypes[tab]);
    const first = this.tabBar.getElementAt(0);
    if (first) this.bindRedNode(treeWith('CrossRivalShopTab_1'), 'CrossRivalShopTab_1', first);
  }

  protected override OnResume(tab = 0): void {
    this.tabBar.selectedIndex = tab;
    this.changeTabIdx(tab);
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    // The visit is recorded if the red point was on. The record is written before the message, so
    // listeners already find it set.
    if (!GameModules.RedManager.getKeyRedStatu(RedTrees.BtnGroupShowRedTree, KEY)) return;
    GameModules.TemporaryRecordsModel.setLoginRecord(KEY, true);
    dispatch(`${MessageDef.SAME_LOGIN_RECORD_UPDATE}${KEY}`);
  }

  /**
   * Validating at once creates the tab elements immediately instead of in the next layout pass;
   * `OnOpen` fetches the first one right afterwards.
   */
  private showTabs(types: readonly number[]): void {
    this.tabBar.updateData([...types]);
    this.tabBar.validateNow();
  }

  /** After the last fight, items for the map are no longer sold. */
  private endSupplies(): void {
    // If the rewards tab is already chosen, `changeTabIdx` does nothing. The purchase window is
    // closed in any case, as it may still offer a supply item.
    this.showTabs([REWARDS]);
    this.tabBar.selectedIndex = 0;
    this.changeTabIdx(0);
    closeWindow('CommonBuyItemPanel');
  }

  /**
   * The index changes before the content is updated, because `getShopCfgList` reads it.
   */
  changeTabIdx(index: number): void {
    if (index === this.tabIndex) return;
    this.tabIndex = index;
    this.commonWin.Title = nameOf(this.tabTypes[index]);
    this.updateContent(true);
  }

  /**
   * An index without a tab, such as the initial -1, falls back to the rewards.
   */
  override getShopCfgList(): ShopEntry[] {
    return exchangesOf(this.tabTypes[this.tabIndex] ?? REWARDS);
  }

  protected override initItemRender(): void {
    super.initItemRender();
    // Set after the base class has done its setup, so that this renderer replaces the one chosen
    // there.
    this.list.itemRenderer = CrossRivalShopGroupItem;
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData(CURRENCIES.map((itemId) => ({ itemId })));
  }
}
