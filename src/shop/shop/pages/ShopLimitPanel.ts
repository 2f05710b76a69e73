/*
 * Groups the visible entries of the limited tab into sections by tag, with a title, a countdown
 * and a nested list per section. `refresh` builds the sections in the order of the outer list, and
 * the scrolling code uses their indexes to find cells. One test for unclaimed free rows drives the
 * button marks, the page's red dot and the scroll position at opening.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { CountDownLabel } from '../../../ui/progress';
import { type ShopRow, ShopTab } from '../rows';
import { entriesOf, isSoldOut, renewalOf } from './entries';
import { ShopCell } from './ShopCell';
import { NOWHERE, ShopPage } from './ShopPage';

const RENEWED_IN = 30020147; // {0}后刷新
const SHOP = 108;

/**
 * A missing `payId` counts as 0, so a row is free only with neither a payment nor a cost.
 */
const isFree = ({ payId = 0, cost }: ShopRow): boolean => payId <= 0 && !cost.length;
const waits = (row: ShopRow): boolean => isFree(row) && !isSoldOut(row);
export const tagName = (tag: number): string => text(GameModules.Config.ShopBaseConfig?.shopTagName?.[tag] ?? 0);

export interface ShopLimitCell extends ShopLimitCellSkin {}
export class ShopLimitCell extends ShopCell {
  protected override dataChanged(): void {
    super.dataChanged();
    const { rewards, showMultiple = 0 } = this.row;
    this.itemList.updateData(rewards);
    this.multipleGr.visible = showMultiple > 0;
    this.multipleLab.text = `${showMultiple}%`;
    UIUtils.ShowRedPoint(this.buyBtn, waits(this.row));
  }
}

interface Section {
  tag: number;
  limitType?: number;
  cfgList: ShopRow[];
}

export interface ShopLimitTypeCell extends ShopLimitTypeCellSkin {}
/** Offers with the same limit period, and the time until its reset. */
export class ShopLimitTypeCell extends ItemRenderer<Section> {
  protected override dataChanged(): void {
    const { tag, limitType, cfgList } = this.data;
    this.titleLab.text = tagName(tag);
    this.list.updateData(cfgList);
    // 0 for periods other than daily and weekly, which hides the countdown.
    const renewal = renewalOf(limitType);
    this.timeLab.visible = renewal > 0;
    this.timeLab.SetTextFormat(text(RENEWED_IN));
    if (renewal) this.timeLab.SetEndMilliTime(renewal, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }
}

export interface ShopLimitPanel extends ShopLimitPanelSkin {}
/** Shop page with daily and weekly limits. */
export class ShopLimitPanel extends ShopPage {
  private sections: Section[] = [];

  /** Whether a free item is available. */
  static checkShowRedPoint(): boolean {
    if (AppInfo.ckState || !GameModules.UnlockSystem.isSystemUnlock(SHOP)) return false;
    return entriesOf(ShopTab.Limited).some(waits);
  }

  protected override OnOpen(): void {
    // Read before the base method, which resets `shopId` to `NOWHERE`.
    const isAsked = this.shopId !== NOWHERE;
    super.OnOpen();
    if (isAsked) return;
    // The free offer that causes the red dot may be below the edge of the list.
    const section = this.sections.findIndex(({ cfgList }) => cfgList.some(waits));
    // Index 0 is at the top already and -1 means no free offer, so neither scrolls.
    if (section > 0) this.showFirst(this.sections[section].cfgList.find(waits)!.id);
  }

  protected override refresh(): void {
    // Sorted before grouping, since filtering keeps this order inside the sections.
    const rows = entriesOf(ShopTab.Limited).sort((a, b) => GameModules.ShopModel.shopSort(a, b));
    const tags = [...new Set(rows.map(({ tag = 0 }) => tag))].sort((a, b) => a - b);
    this.sections = tags.map((tag) => {
      const cfgList = rows.filter((row) => (row.tag ?? 0) === tag);
      // The first row sets the countdown for the whole section; it exists because the tag came
      // from a row.
      return { tag, limitType: cfgList[0].limitType, cfgList };
    });
    this.list.replaceRows(this.sections, ({ cfgList }) => String(cfgList.map(({ id }) => id)));
  }

  override JumpToShopItem(shopId: number): void {
    const section = this.sections.findIndex(({ cfgList }) => cfgList.some(({ id }) => id === shopId));
    if (section < 0) return;
    const cell = this.list.getElementAt(section) as ShopLimitTypeCell;
    const offer = cell.list.getElementAt(this.sections[section].cfgList.findIndex(({ id }) => id === shopId));
    const top = cell.y + cell.list.y + (offer?.y ?? 0);
    // Keeps the offset in range: with content of 1000 and a list height of 400, a top of 770
    // becomes 600. Content shorter than the list gives 0.
    this.list.scrollV = Math.max(0, Math.min(top, this.list.contentHeight - this.list.height));
  }
}
