/*
 * Lets the player choose a higher price for one auction and sends the bid. begin() copies the
 * auction from the model, move() changes the number of steps and redraws everything that depends
 * on it, and confirm() compares the copy with the model's current state before sending. A price
 * that has changed, or a refused bid, leads back to begin() so that the player confirms the new
 * amount.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { UserWarn } from '../../ui/popups';
import type { KnownAuction } from './AuctionModel';
import { canPay, isMine, NOTICE, takesBids } from './bidding';
import { coloured, currencyIdOf, currencyOf, namedOf } from './describe';
import { priceAfter, stepOf, stepsOf } from './rules';

const TITLE = 30038112; // 竞拍
const OFFER = 30038116; // 加价{0}%，以{1}{2}竞拍{3}
const RAISE_OWN = 30032766; // 当前最高价正是你出的，还要继续加价吗？

export interface AuctionMarkUpPanel extends AuctionMarkUpPanelSkin {}
/** Raises a bid in steps up to the buyout price. */
export class AuctionMarkUpPanel extends BaseEuiView {
  private id = 0;
  private steps = 0;
  /** Copy of the auction when the price was shown, so that other bids do not change the amount the player confirms. */
  private auction: KnownAuction | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.minusBtn, () => this.move(-1));
    this._AddClick(this.plusBtn, () => this.move(1));
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.confirm);
  }

  protected override OnOpen(id: number): void {
    this.id = id;
    // Below the least step on purpose or equal to it; move() raises it to the allowed range.
    this.steps = 0;
    if (!takesBids(id)) {
      this.CloseSelf();
      return;
    }
    this.begin();
  }

  /** Shows the price after another player's bid. */
  private beginAgain(): void {
    this.begin();
    this.stage?.touches.changedByItself(this.sureBtn);
  }

  private begin(): void {
    const auction = GameModules.AuctionModel.getAuctionByUid(this.id);
    // If the auction has been withdrawn, the next tap tells the player so and closes the window.
    if (auction) this.auction = { ...auction };
    // Moving by 0 keeps the chosen steps, fits them into the range for the new price and redraws.
    this.move(0);
  }

  /**
   * Is 0 while there is no auction, which confirm() takes as nothing to bid.
   */
  private get price(): number {
    return this.auction ? priceAfter(GameModules.Config, this.auction, this.steps) : 0;
  }

  private move(by: number): void {
    const { auction } = this;
    if (!auction) return;
    const [least, most] = stepsOf(GameModules.Config, auction);
    // With a range of 1 to 5, opening at 0 gives 1, and a further step at 5 stays at 5.
    this.steps = Math.max(least, Math.min(most, this.steps + by));
    // Whole hundredths of a percent, since 100 × 0.07 is not exactly 7.
    const part = Math.round(10_000 * stepOf(GameModules.Config, auction.type));
    const goods = `${coloured(namedOf(auction), true)}*${auction.item.count}`;
    const { price } = this;
    this.icon.data = auction;
    this.minusLab.text = `-${part / 100}%`;
    this.plusLab.text = `+${part / 100}%`;
    this.minusBtn.enabled = this.steps > least;
    this.plusBtn.enabled = this.steps < most;
    this.priceItem.setPropData({ id: currencyIdOf(auction), count: price });
    // For a step of 2.5%, part is 250, and three steps give 750 / 100 = 7.5, shown as 7. Only the
    // text is rounded this way; the price comes from priceAfter.
    const raised = Math.floor((this.steps * part) / 100);
    this.tipLab.textFlow = price ? parseMarkup(text(OFFER, raised, price, currencyOf(auction), goods)) : [];
  }

  private confirm(): void {
    const { auction, price } = this;
    if (!price || !auction) return;
    // Bidding may have ended while the window was open, so this is asked again. The lookup below
    // relies on it having turned away ids unknown to the model.
    if (!takesBids(this.id)) {
      this.CloseSelf();
      return;
    }
    const { price: highest, bidderId } = GameModules.AuctionModel.getAuctionByUid(this.id)!;
    // Comparing the bidder as well catches a bid that changed hands without changing the price.
    if (highest !== auction.price || bidderId !== auction.bidderId) {
      tip(say('有人出了新价，请重新确认'));
      this.beginAgain();
      return;
    }
    if (!canPay(auction, price)) return;
    // The answer can arrive after the player has closed the window, so both callbacks check that
    // it is still shown.
    const done = () => void (this.isShow() && this.CloseSelf());
    // Another player was quicker.
    const failed = () => void (this.isShow() && this.beginAgain());
    // Sends the price read at the start of confirm(), the one the player saw, even if the question
    // below stays open for a while.
    const bid = () => void GameModules.AuctionModel.sendAuctionOffer(this.id, price, done, failed);
    if (!isMine(auction)) bid();
    else
      UserWarn.ins().showCheckBox('OneselfBidding', text(RAISE_OWN), { func: bid }, null, 'checkBox', {
        title: text(NOTICE),
      });
  }
}
