import { GameModules } from '../../../core/modules/GameModules';
import { CountDownLabel } from '../../../ui/progress';
import type { PackRecord } from '../PackModel';
import { LimitType, type ShopRow, ShopTab, ShopType } from '../rows';
import { shopRow } from '../tables';
import { entriesOf, isSoldOut, renewalOf } from './entries';
import { ShopCell } from './ShopCell';
import { ShopPage } from './ShopPage';

/** An offer with its personal end time in seconds. */
interface SpecialOffer {
  cfg: ShopRow;
  expireTime?: number;
}

const RENEWALS: Record<number, LimitType> = {
  [ShopType.DailyOffer]: LimitType.Daily,
  [ShopType.WeeklyOffer]: LimitType.Weekly,
};

export interface ShopSpecialCell extends ShopSpecialCellSkin {}
export class ShopSpecialCell extends ShopCell<SpecialOffer> {
  protected override get row(): ShopRow {
    return this.data.cfg;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { icon = '', rewards, showMultiple = 0, type = 0 } = this.row;
    this.icon.source = icon;
    this.itemList.updateData(rewards);
    this.multipleGr.visible = showMultiple > 0;
    this.multipleLab.text = `${showMultiple}%`;
    this.highlight(false);
    const end = (this.data.expireTime ?? 0) * 1000 || renewalOf(RENEWALS[type]);
    this.timeLab.visible = end > 0;
    if (end) this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  highlight(on: boolean): void {
    this.lightImg.visible = on;
  }
}

const packs = (): SpecialOffer[] =>
  GameModules.ShopModel.getPacksByTabType(ShopTab.Special).map(({ id, expireTime }: PackRecord) => ({
    cfg: shopRow(id)!,
    expireTime,
  }));

/** Sold out permanently. */
const isGone = (row: ShopRow): boolean => row.limitType === LimitType.Once && isSoldOut(row);

export interface ShopSpecialPanel extends ShopSpecialPanelSkin {}
/** Shop page with special offers, personal ones first. */
export class ShopSpecialPanel extends ShopPage {
  private offers: SpecialOffer[] = [];

  /** Whether an offer is available. */
  static hasOffers = (): boolean =>
    [...packs().map(({ cfg }) => cfg), ...entriesOf(ShopTab.Special)].some((row) => !isSoldOut(row));

  protected override refresh(): void {
    const usual = entriesOf(ShopTab.Special).filter((row) => !isGone(row));
    this.offers = [...packs(), ...usual.map((cfg) => ({ cfg }))];
    this.list.updateData(this.offers);
  }

  override JumpToShopItem(shopId: number): void {
    const at = this.offers.findIndex(({ cfg }) => cfg.id === shopId);
    if (at < 0) return;
    this.list.moveToIndex(at);
    for (let i = 0; i < this.offers.length; i++)
      (this.list.getElementAt(i) as ShopSpecialCell | undefined)?.highlight(i === at);
  }
}
