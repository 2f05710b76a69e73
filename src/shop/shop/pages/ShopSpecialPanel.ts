/*
 * Lists the player's personal packs, then the entries of the special tab, and can highlight the
 * one the player was sent to. `refresh` rebuilds the offers from both sources and flags the wanted
 * id, which is kept until the page closes. When a personal countdown ends, the cell dispatches the
 * purchase event that the base page observes, so the list is rebuilt without the expired pack.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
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
  /** The player came to see this offer. */
  isWanted?: boolean;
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
    this.lightImg.visible = !!this.data.isWanted;
    // Seconds become milliseconds here. Without a personal end, the daily or weekly reset counts;
    // other types find no period, get 0 and hide the label.
    const end = (this.data.expireTime ?? 0) * 1000 || renewalOf(RENEWALS[type]);
    this.timeLab.visible = end > 0;
    // An expired pack leaves the page.
    this.timeLab.SetCallbackFunc(this.data.expireTime ? () => dispatch(MessageDef.Shop_Buy_Item) : null);
    if (end) this.timeLab.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }
}

/**
 * Packs without an end time stay; the others must end after the current server time.
 */
const packs = (): SpecialOffer[] =>
  GameModules.ShopModel.getPacksByTabType(ShopTab.Special)
    .filter(({ expireTime }: PackRecord) => !expireTime || expireTime > GameModules.GameServer.serverTime)
    .map(({ id, expireTime }: PackRecord) => ({ cfg: shopRow(id)!, expireTime }));

/** Sold out permanently. */
const isGone = (row: ShopRow): boolean => row.limitType === LimitType.Once && isSoldOut(row);

export interface ShopSpecialPanel extends ShopSpecialPanelSkin {}
/** Shop page with special offers, personal ones first. */
export class ShopSpecialPanel extends ShopPage {
  private offers: SpecialOffer[] = [];
  private wanted = 0;

  /** Whether an offer is available. */
  static hasOffers = (): boolean =>
    [...packs().map(({ cfg }) => cfg), ...entriesOf(ShopTab.Special)].some((row) => !isSoldOut(row));

  protected override refresh(): void {
    // Entries that are sold out only until their reset remain listed.
    const usual = entriesOf(ShopTab.Special).filter((row) => !isGone(row));
    this.offers = [...packs(), ...usual.map((cfg) => ({ cfg }))];
    // The offers are new objects after each rebuild, so the flag is set again from the stored id.
    const wanted = this.offers.find(({ cfg }) => cfg.id === this.wanted);
    if (wanted) wanted.isWanted = true;
    this.list.replaceRows(this.offers, ({ cfg }) => cfg.id);
  }

  override JumpToShopItem(shopId: number): void {
    // Stored before the refresh, which turns it into the flag searched for below.
    this.wanted = shopId;
    this.refresh();
    const at = this.offers.findIndex(({ isWanted }) => isWanted);
    if (at >= 0) this.list.moveToIndex(at);
  }

  protected override OnClose(): void {
    this.wanted = 0;
  }
}
