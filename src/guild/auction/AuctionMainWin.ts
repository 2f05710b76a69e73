/*
 * Runs the auction window: it chooses the pages by the current season, shows the season's dates
 * and hours, and announces recent sales in turn. Opening asks the model for offers; both the
 * model's update message and a timer then lead to tellDeal, which shows one sale and moves an
 * index kept in the model. The window closes itself when the season ends.
 */
import { EmojiBubble } from '../../battle/bubbles';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Ease, parseMarkup, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { refuse } from '../../ui/entries/questions';
import { type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { openWindow } from '../../ui/windows';
import { AuctionModel, SOUNDS } from './AuctionModel';
import { AuctionPlayerBiddingPanel } from './AuctionPlayerBiddingPanel';
import { AuctionSystemBiddingPanel } from './AuctionSystemBiddingPanel';
import { tokenId } from './describe';
import { AuctionRecordPanel, AuctionRecordShowPanel } from './records';
import { AUCTION } from './rules';

const SEASON = 30038152; // 本季 {0}
const HOURS = 30038164; // 每日 {0}
const NO_DEALS = 30038141; // 今日尚无成交
const HELP = 59;
/**
 * Time in ms between two sales. A hammer strike takes 260 + 110 = 370 ms, so it is over well
 * before the next one.
 */
const NEXT_DEAL = 4000;
const READ = 'AuctionRead';
/** Rotation of the hammer at rest and raised, in degrees; durations of raising, striking and returning in ms. */
const [AT_REST, RAISED] = [-76, -22];
const [RISES, FALLS] = [260, 110];

const season = () => GameModules.AuctionModel.getFristAuctionOpenCofig();

/**
 * The values are positions in the list returned by pages(), so a new order there needs a change
 * here.
 */
enum Tab {
  Royal = 0,
  Records = 1,
}

export interface AuctionMainWin extends AuctionMainWinSkin {}
/** The auction house: its own goods, the player's bids, and the goods of other players. */
export class AuctionMainWin extends SystemWindow {
  static override NAME = () => say('拍卖行');

  /** Players with unclaimed goods can always enter. */
  static override openCheck(showTip: unknown = true): boolean {
    // These switches are tested before the records, so they close the house even to players with
    // goods to claim.
    if (AppInfo.ckState || !AppInfo.params.auctionOpen) return refuse(showTip);
    const { AuctionModel: model, UnlockSystem } = GameModules;
    // The order decides which reason the player is told: goods to claim skip the other tests, and
    // a locked system ends the check before the season is looked up.
    return (
      model.checkAuctionRecordIsReceive() ||
      (UnlockSystem.isSystemUnlockTip(AUCTION, showTip) && (!!season() || refuse(showTip)))
    );
  }

  /**
   * The dot disappears once OnOpen has stored the READ record.
   */
  static checkShowRedPoint = (): boolean =>
    GameModules.UnlockSystem.isSystemUnlock(AUCTION) &&
    !!season() &&
    !GameModules.TemporaryRecordsModel.checkLoginRecord(READ);

  protected override pages(): SystemPage[] {
    // Without an unlocked system or a season, both market pages are hidden and only the records
    // remain, for a player who just comes to claim goods.
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(AUCTION) ? season() : undefined;
    const all = { items: [Item.Jade, tokenId()], help: HELP };
    return [
      { ...all, page: AuctionSystemBiddingPanel, isShown: () => isOpen?.isRoyal === 1, red: 'AuctionSurpassed' },
      { ...all, page: AuctionRecordPanel, red: 'AuctionRecord' },
      {
        ...all,
        page: AuctionPlayerBiddingPanel,
        isShown: () => isOpen?.isPlayer === 1,
        // Only the first page with auctions has the red dot.
        red: isOpen?.isRoyal === 1 ? undefined : 'AuctionSurpassed',
      },
    ];
  }

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.recordGroup, () => openWindow(AuctionRecordShowPanel));
  }

  protected override OnOpen(): void {
    const row = season();
    const { AuctionModel: model, SoundManager, TemporaryRecordsModel } = GameModules;
    model.InitInfo();
    // Outside a royal season the first page is hidden, so the window starts with the records.
    super.OnOpen(row?.isRoyal ? Tab.Royal : Tab.Records);
    SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    SoundManager?.PlayEffect('auction_come_mp3');
    TemporaryRecordsModel.setLoginRecord(READ, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    this.observe(MessageDef.AUCTION_ENTER_UPDATE, this.tellDeal);
    // Needed besides the observer: if the offers are recent, InitInfo sends no request and no
    // message follows.
    this.tellDeal();
    this.AddTimer(NEXT_DEAL, 0, this.goOn);
    this.showTimes();
    // A player with goods to claim may be here without a season; then there is no end to wait for.
    if (!row) return;
    // The delay is measured against the server's clock, so a wrong device clock does not shift the
    // closing.
    const end = GameServer.timeConvert(row.timeType, row.endTime);
    this.AddTimer(end - GameServer.serverTimeMilli, 1, this.CloseSelf);
  }

  protected override OnResume(): void {
    super.OnResume(season()?.isRoyal ? Tab.Royal : Tab.Records);
  }

  protected override OnClose(): void {
    super.OnClose();
    // Otherwise the animations would go on changing these objects after the window has closed.
    Tween.removeTweens(this.recordGroup);
    Tween.removeTweens(this.hammerImg);
  }

  protected override pageChanged(): void {
    super.pageChanged();
    this.hallImg.source = this.commonWin.GetSelectedIndex() === Tab.Royal ? 'jp_bg_hjjp01' : 'jp_bg_grjp01';
  }

  private showTimes(): void {
    const row = season();
    this.seasonLab.visible = !!row;
    // Start and end go through the same conversion as the closing timer, so the dates shown agree
    // with it.
    const dates = row && [row.startTime, row.endTime].map((time) => GameServer.timeConvert(row.timeType, time));
    this.seasonLab.text = text(SEASON, dates?.map((ms) => DateUtils.format_26(ms)).join('-'));
    const hours = [AuctionModel.getDayOpenTime(), AuctionModel.getDayCloseTime()];
    this.hoursLab.text = text(HOURS, hours.map((ms) => DateUtils.format_6(ms)).join('-'));
  }

  /** Shows the next sale and requests new offers. */
  private goOn(): void {
    GameModules.AuctionModel.InitInfo();
    this.tellDeal();
  }

  private tellDeal(): void {
    const { AuctionModel: model } = GameModules;
    const deals = model.getDeals();
    Tween.removeTweens(this.recordGroup);
    // A tween removed halfway leaves the group partly scaled, so the size is reset.
    this.recordGroup.scaleX = this.recordGroup.scaleY = 1;
    if (!deals.length) {
      // Until the server has answered, the label stays empty instead of claiming that there were
      // no sales.
      this.recordLab.text = model.isKnown ? text(NO_DEALS) : '';
      return;
    }
    // With three sales the index runs 0, 1, 2; the stored 3 is then out of range and gives 0
    // again. This also covers a list that has become shorter.
    const index = model.recordPlayIdx < deals.length ? model.recordPlayIdx : 0;
    model.recordPlayIdx = index + 1;
    this.recordLab.textFlow = parseMarkup(model.getAuctionDescText(deals[index]));
    // A single sale would only repeat itself, so it is shown without animation.
    if (deals.length < 2) return;
    EmojiBubble.PlayEmojiAnimIn(this.recordGroup);
    this.strike();
  }

  /** The hammer falls on each deal. */
  private strike(): void {
    // Replaces a strike still in progress, so two tweens never turn the hammer at once.
    Tween.get(this.hammerImg, { override: true })
      .to({ rotation: RAISED }, RISES, Ease.sineOut)
      .to({ rotation: AT_REST }, FALLS, Ease.sineIn);
  }
}
