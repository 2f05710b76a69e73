/*
 * Shows auction history in two places: the player's own results, with what is left to claim, and
 * the recent sales of all players. Both take their rows from AuctionModel and rebuild them on
 * MessageDef events, so the rows keep no state of their own. The describe functions supply each
 * text as markup, which is parsed here into a text flow. Claim buttons call the model, and the
 * panel changes once an update event arrives.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { listWindow } from '../../ui/lists/listWindow';
import type { KnownAuction } from './AuctionModel';
import { linkOpens } from './cells';
import { dealWords, recordWords } from './describe';
import { type AuctionRecord, incomeOf, Outcome, waits } from './rules';

/**
 * Outcome.Kept has no entry, so such a row gets an empty source and its badge takes no room in the
 * layout.
 */
const BADGES: Partial<Record<Outcome, string>> = {
  [Outcome.Outbid]: 'jl_bm_beichaoguo',
  [Outcome.Bought]: 'jl_bm_mairu',
  [Outcome.Unsold]: 'jl_bm_liupai',
  [Outcome.Sold]: 'jl_bm_shouchu',
};

export interface AuctionRecordItem extends AuctionRecordItemSkin {}
/** Result of an auction, with the goods or money to claim. */
export class AuctionRecordItem extends ItemRenderer<AuctionRecord> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Passes a getter, because this runs once while the row's data can be replaced later.
    linkOpens(this.descLab, () => this.data);
    this.claimBtn.addClickEvent(() => GameModules.AuctionModel.sendRecordReward(this.data.uid));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { type, time, price, receive } = this.data;
    this.icon.data = this.data;
    this.timeLab.text = DateUtils.format_8(time);
    this.badgeImg.source = BADGES[type] ?? '';
    Util.setIncludeInLayoutVisible(this.badgeImg, type in BADGES);
    // The income is worked out for each record, but recordWords uses it for Outcome.Sold alone. A
    // price of 200 tokens is 2000 stones; with a taxRate of 5000 the seller gets 1000.
    this.descLab.textFlow = parseMarkup(recordWords(this.data, incomeOf(GameModules.Config, price)));
    // A lost bid with receive at 0 shows neither the button nor the label, since waits excludes
    // Outcome.Outbid.
    this.claimBtn.visible = waits(this.data);
    this.doneLab.visible = receive > 0;
  }
}

export interface AuctionRecordPanel extends AuctionRecordPanelSkin {}
/** The player's purchases, sales and lost bids. */
export class AuctionRecordPanel extends BaseView {
  static override NAME = 30038122; // 记录

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.allBtn, () => GameModules.AuctionModel.sendRecordRewardAll());
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.AUCTION_RECORD_UPDATE, this.refresh);
    this.observe(MessageDef.AUCTION_RECORD_REWARD_UPDATE, this.refresh);
    // The observers react to later changes, so the first filling needs its own call.
    this.refresh();
  }

  private refresh(): void {
    const { AuctionModel: model } = GameModules;
    const records = model.getRecordList();
    this.list.updateData(records);
    this.emptyGroup.visible = !records.length;
    Util.setIncludeInLayoutVisible(this.allBtn, model.checkHaveReceiveRecordReward());
  }
}

export interface AuctionRecordShowItem extends AuctionRecordShowItemSkin {}
/** Row of a past sale. */
export class AuctionRecordShowItem extends ItemRenderer<KnownAuction> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    linkOpens(this.descLab, () => this.data);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    this.icon.data = this.data;
    this.timeLab.text = DateUtils.format_8(this.data.time);
    this.descLab.textFlow = parseMarkup(dealWords(this.data));
  }
}

/** Recent sales of all players. */
export const AuctionRecordShowPanel = listWindow({
  title: 30038125, // 成交榜
  cell: 'AuctionRecordShowItem',
  // Sorts a copy, newest first, because sort works in place and would reorder the array that the
  // model handed out.
  rows: () => [...GameModules.AuctionModel.getDeals()].sort((a, b) => b.time - a.time),
  events: [MessageDef.AUCTION_INFO_UPDATE, MessageDef.AUCTION_ENTER_UPDATE],
  empty: 30038141, // 今日尚无成交
});
