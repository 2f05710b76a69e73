/*
 * Shows the entries of the Diamonds tab with a countdown to the daily renewal. Each refresh
 * filters and sorts the rows anew and keeps them in `rows`, so that a jump finds the same
 * positions as the list.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { CountDownLabel } from '../../../ui/progress';
import { LimitType, type ShopRow, ShopTab } from '../rows';
import { isShown, renewalOf } from './entries';
import { ShopCell } from './ShopCell';
import { ShopPage } from './ShopPage';

const RENEWED_IN = 30020147; // {0}后刷新

export interface ShopDiamondCell extends ShopDiamondCellSkin {}
export class ShopDiamondCell extends ShopCell {
  protected override dataChanged(): void {
    super.dataChanged();
    const { id, rewards, limitType } = this.row;
    this.icon.data = rewards[0];
    // Marks daily entries that were bought yesterday, according to the records on this device.
    this.alwaysImg.visible = limitType === LimitType.Daily && GameModules.ShopModel.checkYesterdayBuy(id);
    this.weekImg.visible = limitType === LimitType.Weekly;
  }
}

export interface ShopDiamondPanel extends ShopDiamondPanelSkin {}
/** Shop page for jade. */
export class ShopDiamondPanel extends ShopPage {
  private rows: ShopRow[] = [];

  protected override refresh(): void {
    const { ShopModel: shop } = GameModules;
    // Only rows with `showConds` have to pass `isShown`. `filter` also gives a copy, so the sort
    // below leaves the model's stored list alone.
    this.rows = shop.getCfgListByTab(ShopTab.Diamonds).filter((row) => !row.showConds || isShown(row));
    this.rows.sort((a, b) => shop.shopSort(a, b));
    this.list.updateData(this.rows);
    this.timeLab.SetTextFormat(text(RENEWED_IN));
    this.timeLab.SetEndMilliTime(renewalOf(LimitType.Daily), CountDownLabel.TIMETEXT_TYPE_HHMMSS);
  }

  override JumpToShopItem(shopId: number): void {
    const at = this.rows.findIndex(({ id }) => id === shopId);
    if (at >= 0) this.list.moveToIndex(at);
  }
}
