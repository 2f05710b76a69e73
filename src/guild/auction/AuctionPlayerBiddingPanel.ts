/*
 * Shows the market of the players on two tabs: goods to bid on and the player's own offers. The
 * first tab is the inherited panel, fed with this market's lists and hours; the second is a page
 * of its own. Both are opened together, and switching tabs only changes which is visible.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { AuctionModel, type KnownAuction } from './AuctionModel';
import { AuctionSystemBiddingPanel } from './AuctionSystemBiddingPanel';
import { Market } from './rules';

const OTHERS = 30038112; // 竞拍
const OWN = 30038101; // 我的寄拍

export interface AuctionPlayerBiddingPanel extends AuctionPlayerBiddingPanelSkin {}
/** Goods offered by players, and the player's own offers. */
export class AuctionPlayerBiddingPanel extends AuctionSystemBiddingPanel {
  static override NAME = 30038119; // 道友寄拍

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tabs.updateData([text(OTHERS), text(OWN)]);
    // Selected before the listener is added; OnOpen calls showPage itself.
    this.tabs.selectedIndex = 0;
    this._AddChange(this.tabs, this.showPage);
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.observe(MessageDef.AUCTION_SHELF_UPDATE, this.refresh);
    this.observe(MessageDef.AUCTION_SELF_INFO_UPDATE, this.refresh);
    this.ownPage.DoOpen();
    // The tabs keep their selection between openings, so the visible page is matched to it here.
    this.showPage();
  }

  private showPage(): void {
    const isOwn = this.tabs.selectedIndex === 1;
    this.ownPage.visible = isOwn;
    this.othersGroup.visible = !isOwn;
  }

  /**
   * These functions replace the inherited ones. As instance fields they are set only after the
   * base constructor has run, so that constructor must not depend on them.
   */
  protected override getAuctionList = (): KnownAuction[] => GameModules.AuctionModel.getAuctionList(Market.Player);
  protected override getDealsList = (): KnownAuction[] => GameModules.AuctionModel.getAuctionDealsList(Market.Player);
  protected override getPublicityTime = (): number => 0;
  protected override getCloseTime = (): number => AuctionModel.getDayCloseTime();
}
