/*
 * Builds a filtered and sorted auction list from ids that are stored when stock is taken. A
 * refresh looks these ids up in the model, drops auctions that are gone or filtered out, and sorts
 * the running and the finished group separately. Update messages only refresh, so a lot sold in
 * the meantime stays in its group until stock is taken again. The filter and sort flags live in
 * the panel and are reset on opening, and the four getters decide which market is shown.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { Component } from '../../engine';
import { PopupList } from '../../ui/popups';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { AuctionModel, type KnownAuction } from './AuctionModel';
import type { BidRow } from './cells';
import { ARTIFACT_TYPE, Market, Status } from './rules';

/** Filters for goods: item types and their names. */
const AUCTION_ITEM_TYPE = [0, ARTIFACT_TYPE];
/**
 * Needs a key for each entry of AUCTION_ITEM_TYPE, because the button and the drop-down both look
 * up their labels here.
 */
const AUCTION_ITEM_TYPE_NAME: Record<number, number> = { 0: 30038117, [ARTIFACT_TYPE]: 30060833 }; // 全部 / 法宝

/** Delay in ms between the entrance animations of two rows. */
const ROW_DELAY = 50;
/** Opacity of the arrow for the inactive sort direction. */
const FAINT = 0.35;

export interface AuctionSortIamge extends AuctionSortIamgeSkin {}
/** Shows the sort direction of a list. */
export class AuctionSortIamge extends Component {
  /** True for ascending order. */
  state = false;

  setState(isUp: boolean): void {
    this.state = isUp;
    this.currentState = isUp ? 'up' : 'down';
  }
}

export interface AuctionSystemBiddingPanel extends AuctionSystemBiddingPanelSkin {}
/** Goods offered by the auction house. The page for players' goods derives from it. */
export class AuctionSystemBiddingPanel extends BaseView {
  static override NAME = 30038155; // 行中珍品
  /** The auctions at the time when the list was loaded. Goods sold since then keep their position. */
  private running: number[] = [];
  private sold: number[] = [];
  private goodsType = 0;
  /** Whether the entrance animation was already played. */
  private hasCome = false;
  /** Sorts by item type; otherwise auctions with the player's bids come first. */
  private isByKind = false;
  /** Message without a filter. */
  private noGoods = '';

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.noGoods = this.emptyGroup.text;
    this._AddClick(this.kindBtn, () => {
      this.isByKind = true;
      // Opening sets the arrow to false, so the first tap sorts ascending. The state outlasts a
      // switch to the default order, and the next tap flips it again.
      this.kindArrow.setState(!this.kindArrow.state);
      this.refresh();
    });
    this._AddClick(this.usualBtn, () => {
      this.isByKind = false;
      this.refresh();
    });
    this._AddClick(this.typeBtn, this.chooseType);
    this._AddChange(this.noNameBox, () => GameModules.AuctionModel.setNoName(this.noNameBox.selected));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.AUCTION_INFO_UPDATE, this.refresh);
    this.observe(MessageDef.Shop_Buy_Item, this.refresh);
    this.observe(MessageDef.AUCTION_ENTER_UPDATE, this.takeStock);
    this.noNameBox.selected = AuctionModel.isNoName;
    this.hasCome = false;
    this.goodsType = 0;
    this.isByKind = false;
    for (const arrow of [this.kindArrow, this.usualArrow]) arrow.setState(false);
    // Comes after the resets, because taking stock refreshes with these flags and may start the
    // entrance animation.
    this.takeStock();
    GameModules.TemporaryRecordsModel.setLoginRecord('AuctionSurpassedRead', true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  // ---- overridden for players' goods

  protected getAuctionList = (): KnownAuction[] => GameModules.AuctionModel.getAuctionList(Market.Royal);
  protected getDealsList = (): KnownAuction[] => GameModules.AuctionModel.getAuctionDealsList(Market.Royal);
  protected getPublicityTime = (): number => AuctionModel.getRoyalDayOpenTime();
  protected getCloseTime = (): number => AuctionModel.getRoyalDayCloseTime();

  private takeStock(): void {
    const ids = (list: readonly KnownAuction[]): number[] => list.map(({ id }) => id);
    this.running = ids(this.getAuctionList());
    // The later sort is stable, so this reversed order survives only between rows that compare as
    // equal.
    this.sold = ids(this.getDealsList()).reverse();
    this.refresh();
    // An empty list leaves hasCome false, so the animation can still play when the first rows
    // arrive later.
    if (this.hasCome || !this.list.numElements) return;
    this.hasCome = true;
    this.list.validateNow();
    this.list.initStartAni(ROW_DELAY);
    this.list.playStartAni();
  }

  private isShown(auction: KnownAuction): boolean {
    // An open auction whose time equals the day's closing time already counts as a later one and
    // is hidden. Sold and extended auctions skip this test.
    const isNextDays = auction.status === Status.Open && auction.time >= AuctionModel.getDayCloseTime();
    // Type 0 is falsy and therefore switches the type filter off.
    return !isNextDays && (!this.goodsType || ResDataPath.GetItemTypeById(auction.item.id) === this.goodsType);
  }

  protected refresh(): void {
    const [closeTime, publicityTime] = [this.getCloseTime(), this.getPublicityTime()];
    const rowsOf = (ids: readonly number[]): BidRow[] =>
      ids.flatMap((id) => {
        // A withdrawn auction is no longer found and yields no row. The others are copied together
        // with the market hours, so a row shows later changes only after another refresh.
        const auction = GameModules.AuctionModel.getAuctionByUid(id);
        return auction && this.isShown(auction) ? [{ ...auction, closeTime, publicityTime }] : [];
      });
    // Sorting each group by itself keeps the finished auctions below the running ones, whatever
    // the sort key.
    const rows = [this.running, this.sold].flatMap((ids) => rowsOf(ids).sort((a, b) => this.compare(a, b)));
    this.list.replaceRows(rows, ({ id }) => id, { afterTaps: true });
    // While the model does not yet report isKnown, an empty list shows no message.
    this.emptyGroup.visible = GameModules.AuctionModel.isKnown && !rows.length;
    this.emptyGroup.text = this.goodsType ? say('没有这类宝物') : this.noGoods;
    this.kindArrow.alpha = this.isByKind ? 1 : FAINT;
    this.usualArrow.alpha = this.isByKind ? FAINT : 1;
    this.typeBtn.label = text(AUCTION_ITEM_TYPE_NAME[this.goodsType]);
  }

  private compare(a: BidRow, b: BidRow): number {
    const later = b.item.id - a.item.id;
    // For item ids 5 and 8, later is 3. Ascending order returns -3 and puts 5 first, while
    // descending order returns 3 and puts 8 first.
    if (this.isByKind) return this.kindArrow.state ? -later : later;
    // If only one of the two has an offer, it comes first. Equal flags give 0, and the higher item
    // id then decides.
    return Number(b.hasOffer) - Number(a.hasOffer) || later;
  }

  private chooseType(): void {
    openDropDown(this.typeBtn, {
      list: new PopupList(),
      host: this,
      entries: AUCTION_ITEM_TYPE.map((type) => ({ str: text(AUCTION_ITEM_TYPE_NAME[type]) })),
      selected: AUCTION_ITEM_TYPE.indexOf(this.goodsType),
      up: true,
      choose: (index) => {
        // The entries are mapped from the same array, so the chosen index fits it directly.
        this.goodsType = AUCTION_ITEM_TYPE[index];
        this.list.scrollV = 0;
        this.refresh();
      },
    });
  }
}
