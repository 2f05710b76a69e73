/*
 * Shows the entries of the Exchange tab, with one inner tab for each tag. On a refresh, the rows
 * of the chosen tag become `Exchange` objects that already hold ownership and unlock state, and
 * these are sorted and given to the cells. A cell checks the cost, asks the player to confirm and
 * then buys through `ShopModel`.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ArrayCollection } from '../../../engine';
import { CostType } from '../../../ui/currency';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Condition, Stack } from '../../../ui/rows';
import { type ShopRow, ShopTab } from '../rows';
import { assetsRow, shopRow } from '../tables';
import { entriesOf } from './entries';
import { tagName } from './ShopLimitPanel';
import { ShopPage } from './ShopPage';

/**
 * What a cell needs to draw one entry. It is a snapshot, so a change in ownership or unlocking
 * shows only after the next refresh.
 */
interface Exchange {
  shopId: number;
  reward?: Stack;
  cost?: Stack;
  conditions?: Condition[];
  priority: number;
  /** True if not owned yet. */
  state: boolean;
  isUnlock: boolean;
}

const FASHION = 10;
const QUESTION = 30020301; // 确定兑换 |C:0xa26f1d&T:{0}| 吗？

export interface ShopExchangeCell extends ShopExchangeCellSkin {}
/** The skin has the states "normal", "locked" and "soldOut". */
export class ShopExchangeCell extends ItemRenderer<Exchange> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(this.buy, this);
  }

  protected override dataChanged(): void {
    const { reward, cost, conditions = [], state, isUnlock } = this.data;
    this.nameLab.text = ResDataPath.GetItemNameById(reward?.id ?? 0);
    if (reward) this.icon.data = reward;
    if (cost) this.buyBtn.setCostData({ costType: CostType.Prop, costId: cost.id, costCount: cost.count });
    // Ownership is tested first, so an owned reward shows as sold out even if its entry is locked.
    this.currentState = !state ? 'soldOut' : isUnlock ? 'normal' : 'locked';
    this.lockLab.text = isUnlock || !conditions.length ? '' : GameModules.UnlockSystem.getConditionsTip(conditions);
  }

  private buy(): void {
    const { shopId, reward } = this.data;
    // Checked before the question, with tips on, so that the player is not asked about something
    // that cannot be bought. `sendBuyItem` checks again after the confirmation.
    if (!GameModules.ShopModel.canOfferItem(shopId, 1, true, true)) return;
    const message = text(QUESTION, ResDataPath.GetItemNameById(reward?.id ?? 0));
    const confirm = { func: () => GameModules.ShopModel.sendBuyItem(shopId), thisObj: this };
    UserWarn.ins().showCheckBox('TokenExchange', message, confirm);
  }
}

/**
 * Only the first reward and the first cost are used.
 */
function exchangeOf({ id, rewards: [reward], cost: [cost], conditions, priority }: ShopRow): Exchange {
  const { FashionModel: looks, ItemModel: items, ShopModel: shop } = GameModules;
  const isLook = reward && assetsRow(reward.id)?.type === FASHION;
  // A look counts as owned once it is active, other goods as soon as the player holds at least
  // one. An entry without a reward is never owned.
  const owned = !!reward && (isLook ? looks.IsFashionActive(reward.id) : items.GetItemCount(reward.id) !== 0);
  return { shopId: id, reward, cost, conditions, priority, state: !owned, isUnlock: shop.checkUnlockByShopId(id) };
}

/**
 * Entries not owned yet come first, then unlocked ones, then lower priority numbers. On a tie the
 * higher id wins, so 205 stands before 204.
 */
const byUse = (a: Exchange, b: Exchange): number =>
  Number(b.state) - Number(a.state) ||
  Number(b.isUnlock) - Number(a.isUnlock) ||
  a.priority - b.priority ||
  b.shopId - a.shopId;

export interface ShopExchangePanel extends ShopExchangePanelSkin {}
/** Shop page for exchanges of gifts and event items. */
export class ShopExchangePanel extends ShopPage {
  private tags: string[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The position of a tag in this array is also its tab index, which `refresh` and
    // `JumpToShopItem` rely on.
    this.tags = [...new Set(entriesOf(ShopTab.Exchange).map(({ tag }) => String(tag)))].sort();
    this.tabBar.updateData(this.tags.map((tag) => ({ name: tagName(Number(tag)) })));
    this._AddChange(this.tabBar, () => {
      this.list.scrollV = 0;
      this.refresh();
    });
  }

  protected override refresh(): void {
    // With no tab selected the index is -1, which `Math.max` turns into the first tab.
    const tag = Number(this.tags[Math.max(0, this.tabBar.selectedIndex)]);
    const rows = entriesOf(ShopTab.Exchange).filter((row) => row.tag === tag);
    this.list.replaceRows(rows.map(exchangeOf).sort(byUse), ({ shopId }) => shopId);
  }

  override JumpToShopItem(shopId: number): void {
    const tag = this.tags.indexOf(String(shopRow(shopId)?.tag));
    // An unknown entry, or one whose tag has no tab, leaves the page as it is.
    if (tag < 0) return;
    this.tabBar.selectedIndex = tag;
    this.refresh();
    // The position is looked up in the list's own data after the refresh, because sorting has
    // changed the order of the config rows.
    const at = (this.list.dataProvider as ArrayCollection<Exchange>).source.findIndex((row) => row.shopId === shopId);
    if (at >= 0) this.list.moveToIndex(at);
  }
}
