/*
 * Shows the entries of the Goods tab, split by tag into tokens and other goods. A refresh picks
 * the rows for the chosen inner tab, drops those that are not meant for the player, and chooses
 * the cell class that fits. The token cell builds on the goods cell: it replaces `goods` to show a
 * token count instead of the first reward, and adds the first-purchase bonus.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { system } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { CostType } from '../../../ui/currency';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { type ShopRow, ShopTab } from '../rows';
import { entriesOf } from './entries';
import { ShopCell } from './ShopCell';
import { ShopMultiPayPanel } from './ShopMultiPayPanel';
import { ShopPage } from './ShopPage';

const BESIDE_BONUS = 38;

export interface ShopGoodsCell extends ShopGoodsCellSkin {}
export class ShopGoodsCell extends ShopCell {
  protected override dataChanged(): void {
    super.dataChanged();
    const { id, icon = '', isDouble } = this.row;
    this.icon.source = icon;
    // The double mark disappears after the first purchase.
    this.doubleImg.visible = !!isDouble && !GameModules.RechargeModel.getBuyCount(id);
    const { id: costId, count: costCount } = this.goods();
    const propLabelShow = () => `x${costCount}`;
    this.costItem.data = { costType: CostType.Prop, costId, costCount, notChangeColor: true, propLabelShow };
  }

  /**
   * Tells `dataChanged` which item and count to show; `ShopTokenCell` overrides it.
   */
  protected goods(): Stack {
    return this.row.rewards[0];
  }
}

export interface ShopTokenCell extends ShopTokenCellSkin {}
/** Pack of tokens, a prepaid currency. The first purchase of each size has a bonus. */
export class ShopTokenCell extends ShopGoodsCell {
  protected override dataChanged(): void {
    super.dataChanged();
    // After the first purchase there is no bonus, so its group is hidden and the icon moves back
    // to the centre.
    const bonus = GameModules.RechargeModel.getBuyCount(this.row.id) ? undefined : this.row.firstRewards?.[0];
    this.bonusGr.visible = !!bonus;
    this.icon.horizontalCenter = bonus ? -BESIDE_BONUS : 0;
    if (bonus) this.bonusItem.data = bonus;
  }

  protected override goods(): Stack {
    const { RechargeModel: recharge } = GameModules;
    const id = recharge.getTokenId(recharge.getRechargeArea());
    return { id, count: recharge.getTokenCount(this.row.payId ?? 0, id) };
  }

  /**
   * Entries with several ways to pay open a panel for the choice; the others are bought directly.
   */
  protected override buy(): void {
    const { id } = this.row;
    if (GameModules.RechargeModel.checkIsCanMultiPayByGoodsId(id)) openWindow(ShopMultiPayPanel, id);
    else super.buy();
  }
}

/**
 * Compared with the `tag` of the config rows, so the numbers must match the config.
 */
enum Tag {
  Goods = 1,
  Tokens = 2,
}

const NAMES = { [Tag.Tokens]: 30020177, [Tag.Goods]: 1 }; // 云符
/** Pack for players above a total payment, in yuan or in cents outside mainland China. */
const LARGE_PACK = 2000107;
/**
 * Least total payment for the large pack, by recharge area.
 */
const PAID: Record<number, number> = { 1: 648, 2: 9999 };

function isForPlayer({ id }: ShopRow): boolean {
  if (id !== LARGE_PACK) return true;
  if (!AppInfo.inChina && system.os === 'iOS') return false;
  const { RechargeModel: recharge } = GameModules;
  // In area 1 a total of 648 is enough and 647 is not. An area that is not listed needs 0.
  return recharge.getTotalRecharge() >= (PAID[recharge.getRechargeArea()] ?? 0);
}

export interface ShopGoodsPanel extends ShopGoodsPanelSkin {}
/** Shop page for real money: tokens and jade. */
export class ShopGoodsPanel extends ShopPage {
  private tags: Tag[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tags = AppInfo.ckState ? [Tag.Goods] : [Tag.Tokens, Tag.Goods];
    this.tabBar.updateData(this.tags.map((tag) => ({ name: NAMES[tag] })));
    this._AddChange(this.tabBar, () => {
      this.list.scrollV = 0;
      this.refresh();
    });
  }

  protected override refresh(): void {
    // Falls back to the first tag if the index has no tab, for example after a jump to the second
    // tab while there is only one.
    const tag = this.tags[this.tabBar.selectedIndex] ?? this.tags[0];
    const rows = entriesOf(ShopTab.Goods).filter((row) => row.tag === tag && isForPlayer(row));
    rows.sort((a, b) => GameModules.ShopModel.shopSort(a, b));
    const tokens = tag === Tag.Tokens;
    this.tipLab.visible = this.tipLab.includeInLayout = tokens;
    // The renderer is set before the rows, so that they are drawn with the cell class for their
    // tab.
    this.list.itemRenderer = tokens ? ShopTokenCell : ShopGoodsCell;
    this.list.replaceRows(rows, ({ id }) => id);
  }

  /** 1 selects the second inner tab. */
  override JumpToShopItem(value: number): void {
    this.tabBar.selectedIndex = value === 1 ? 1 : 0;
    this.refresh();
  }
}
