/*
 * Keeps the client's state of the auction house and sends its requests. Pushed messages and
 * answers change four lists: running auctions, sales, the player's shelf and the records; messages
 * are then dispatched so that windows redraw from the getters. Offers are fetched on demand
 * through InitInfo, which limits how often that happens, while later bids arrive as changes to the
 * auctions already known. initData must run at login, since it fills the shelf and records and
 * restores the choice to bid without a name.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { Item } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import type { Artifact } from '../../growth/artifacts/rules';
import { OpenBoxConst } from '../../launcher/app/OpenBoxConst';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { itemName } from '../../ui/details';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardEntry, RewardInfo } from '../../ui/popups/rewards/rewardList';
import { dealWords } from './describe';
import { type AuctionChange, type AuctionRecordPart, type ShownAuction, Unbid, Unlisted } from './messages';
import {
  ARTIFACT_TYPE,
  type Auction,
  type AuctionRecord,
  type AuctionTables,
  BONUS_CARD,
  hoursOf,
  Market,
  Outcome,
  type PeriodRow,
  periodOf,
  recoveryPrice,
  Status,
  stonesOf,
  TICKET,
  tokensOf,
  waits,
  worthOf,
} from './rules';

/** An auction as stored by the client. */
export type KnownAuction = Omit<ShownAuction, 'hidename'> & { hideName: number };

export const SOUNDS = 601;
const HOURS = 30038142; // 寄拍时间为{0}
const TOO_LATE = 30038143; // 即将收市，明日再来寄拍吧
const SHELF_FULL = 30038136; // 寄拍的宝物已达上限
const NO_TICKET = 30038118; // 回收券不足
const GONE = 30038163; // 这件宝物已经成交或撤下
const OVER = 30032770; // 竞拍时间已过
/** Text ids used only here. */
const UNLISTED = {
  [Unlisted.Closed]: 30038148, // 现在不能寄拍
  [Unlisted.NotAllowed]: 30038149, // 这件法宝不能寄拍
  [Unlisted.Price]: 30038150, // 定价超出了范围
  [Unlisted.Full]: 30038151, // 寄拍的宝物已达上限
};
/**
 * Refusals of a bid by the server's code. Each is a text id or a function that makes the text when
 * it is needed.
 */
const UNBID = { [Unbid.Gone]: GONE, [Unbid.Over]: OVER, [Unbid.TooLow]: () => say('有人先出了更高的价') };
/** Time in ms before offers are requested again, since new ones are not pushed. */
const FRESH = 30_000;

/**
 * Read anew at each call, so the model holds no reference to the configuration.
 */
const tables = (): AuctionTables => GameModules.Config;
const now = (): number => GameServer.serverTimeMilli;
/**
 * Contains the user's serial info, so accounts on one device keep separate settings.
 */
const anonymityKey = (): string => `${Util.getUserSerialInfo()}Auction`;
/**
 * Calculated from the start of the current GMT+8 day at each call, so the hours move on at
 * midnight without a reset.
 */
const hours = (market: Market): [number, number] => hoursOf(tables(), market, DateUtils.getGMT8TodayStartTime(now()));

/** Auction house: offers, past sales, the player's own offers and his unclaimed goods. */
export class AuctionModel extends BaseSystem {
  /** Whether the player bids without a name. */
  static isNoName = false;
  /** Index of the next sale in the ticker. */
  recordPlayIdx = 0;
  /**
   * Auctions still running. A sold one moves from here to the sales, so an id is expected in one
   * list only.
   */
  private auctions: KnownAuction[] = [];
  private deals: KnownAuction[] = [];
  /**
   * The player's own offers, kept apart from the public list, which may not have been requested
   * yet.
   */
  private shelf: Auction[] = [];
  private records: AuctionRecord[] = [];
  /**
   * A request for the offers has been sent; isKnown tells whether the answer has arrived.
   */
  private isInit = false;
  /** The server has sent the offers and sales. */
  isKnown = false;
  /**
   * Server time in ms of the last request for offers.
   */
  private askedAt = 0;

  constructor() {
    super();
    this.regNetMsg(PushId.auctionInfo, this.onAuctionInfo);
    this.regNetMsg(PushId.auctionRecord, this.onAuctionAddRecord);
    this.regNetMsg(PushId.auctionOnShelf, this.onAuctionOnShelfItem);
    this.regNetMsg(PushId.auctionOffShelf, this.onAuctionOffShelfItem);
    this.regNetMsg(PushId.auctionChanges, this.onUpdateAuctionInfo);
    this.regNetMsg(PushId.auctionOwn, this.onAuctionOnshelfItemsUpdate);
  }

  /** Called at login and after a reconnection. Offers are then requested again. */
  initData({ shelf, records }: AuctionRecordPart): void {
    this.shelf = shelf;
    this.records = records;
    // Lets the next InitInfo pass its time limit. The old auctions stay until the answer comes,
    // because onAuctionInfo takes from them which ones the player has bid on.
    this.isInit = this.isKnown = false;
    AuctionModel.isNoName = storage.getItem(anonymityKey()) === '1';
    dispatch(MessageDef.AUCTION_SHELF_UPDATE);
    dispatch(MessageDef.AUCTION_RECORD_UPDATE);
  }

  // ---- times

  static getDayOpenTime = (): number => hours(Market.Player)[0];
  static getDayCloseTime = (): number => hours(Market.Player)[1];
  static getRoyalDayOpenTime = (): number => hours(Market.Royal)[0];
  static getRoyalDayCloseTime = (): number => hours(Market.Royal)[1];

  /** The current auction season. */
  getFristAuctionOpenCofig(): PeriodRow | undefined {
    // All conditions are handed in, so periodOf can choose the season without reading the game's
    // state itself.
    return periodOf(tables(), {
      area: GameModules.RechargeModel.getRechargeArea(),
      server: Number(UserInfo.ServerID),
      now: now(),
      openedAt: GameServer.openTime,
      convert: GameServer.timeConvert,
      holds: (conditions) => GameModules.UnlockSystem.checkConditions(conditions),
    });
  }

  // ---- currencies

  static changeTokenToStone = stonesOf;
  static changeStoneToToken = tokensOf;
  static getArtifactSysPrice = (artifact: Artifact): number =>
    worthOf(tables(), artifact, GameModules.ArtifactModel.checkArtifactSkillIsFit(artifact));
  static getArtifactRecoveryPrice = (artifact: Artifact): number =>
    recoveryPrice(AuctionModel.getArtifactSysPrice(artifact));

  // ---- auctions

  getAuctionList = (market: Market = Market.Player): KnownAuction[] =>
    this.auctions.filter(({ type }) => type === market);
  getAuctionDealsList = (market: Market = Market.Player): KnownAuction[] =>
    this.deals.filter(({ type }) => type === market);
  /**
   * Falls back to the sales, so an auction is still found after it was sold. Callers that want to
   * bid must therefore check more than its existence.
   */
  getAuctionByUid = (id: number): KnownAuction | undefined =>
    this.auctions.find((auction) => auction.id === id) ?? this.deals.find((deal) => deal.id === id);
  getSelfAuctionList = (): readonly Auction[] => this.shelf;
  getDeals = (): readonly KnownAuction[] => this.deals;
  getAuctionDescText = dealWords;

  /** The records, newest first. */
  getRecordList = (): AuctionRecord[] => [...this.records].sort((a, b) => b.time - a.time || b.uid - a.uid);
  checkHaveReceiveRecordReward = (): boolean => this.getRecordList().some(waits);
  checkAuctionRecordIsReceive = (): boolean => this.checkHaveReceiveRecordReward();

  // ---- requests and pushes

  /** Requests the current offers, unless they are recent. */
  InitInfo(): void {
    // After a request at 100,000 ms, a call at 120,000 does nothing and one at 130,000 sends
    // again.
    if (this.isInit && now() < this.askedAt + FRESH) return;
    // Set before the answer arrives, so several windows opening together cause one request.
    this.isInit = true;
    this.askedAt = now();
    this.Rpc(RequestId.auctionInfo, {});
  }

  onAuctionInfo({ auctions, deals }: { auctions: ShownAuction[]; deals: ShownAuction[] }): void {
    const me = GameModules.ActorModel.actorID;
    // The new lists replace the old ones, so the ids the player has bid on are collected first,
    // from running auctions and sales alike.
    const bidOn = new Set([...this.auctions, ...this.deals].flatMap(({ id, hasOffer }) => (hasOffer ? [id] : [])));
    // Converts an auction to the client's form. An offer by the player counts if the server says
    // so, if it was known before, or if the player is the highest bidder now.
    const known = ({ hidename, ...auction }: ShownAuction): KnownAuction => ({
      ...auction,
      hideName: hidename,
      hasOffer: auction.hasOffer || bidOn.has(auction.id) || auction.bidderId === me,
    });
    this.auctions = auctions.map(known);
    this.deals = deals.map(known);
    this.isKnown = true;
    dispatch(MessageDef.AUCTION_ENTER_UPDATE);
  }

  onUpdateAuctionInfo({ list }: { list?: AuctionChange[] }): void {
    if (!list) return;
    const me = GameModules.ActorModel.actorID;
    // Collected over the whole list, so each message goes out once, however many auctions have
    // changed.
    let [isOutbid, isOwn] = [false, false];
    for (const { id, status, bidderId, price, time, hidename, bidderName } of list) {
      const auction = this.auctions.find((one) => one.id === id);
      // Changes carry too little to build an auction from, so those for unknown ids are skipped.
      if (!auction) continue;
      // Must come before Object.assign, which overwrites the former bidder. From the player to
      // someone else counts as outbid; a raise of the player's own bid does not.
      isOutbid ||= auction.bidderId === me && bidderId !== me;
      isOwn ||= auction.playerId === me;
      // Stays true after the player has been outbid.
      auction.hasOffer ||= bidderId === me;
      // Changes the stored object itself, so code that needs the old price must hold a copy.
      // Without a name in the message the fields become 0 and '', so nothing of the former bidder
      // remains.
      Object.assign(auction, { status, bidderId, price, time, hideName: hidename ?? 0, bidderName: bidderName ?? '' });
      if (status !== Status.Sold) continue;
      // Creates a new array; the loop runs over the message's list and is not disturbed.
      this.auctions = this.auctions.filter((one) => one !== auction);
      this.deals.push(auction);
    }
    dispatch(MessageDef.AUCTION_INFO_UPDATE);
    if (isOwn) dispatch(MessageDef.AUCTION_SELF_INFO_UPDATE);
    if (!isOutbid) return;
    // Marks the notice as unread again, so that the red dot can return after an earlier visit.
    GameModules.TemporaryRecordsModel.setLoginRecord('AuctionSurpassedRead', false);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  private onAuctionAddRecord({ record }: { record: AuctionRecord }): void {
    // A record pushed twice is neither stored nor announced again.
    if (this.records.some(({ uid }) => uid === record.uid)) return;
    this.records.push(record);
    // The four outcomes below are announced; a record with another outcome is only stored.
    if (record.type === Outcome.Outbid) tip(say('你对{0}的出价已被超过', itemName(record.item.id)));
    if (record.type === Outcome.Bought) tip(say('恭喜拍得{0}', itemName(record.item.id)));
    if (record.type === Outcome.Sold) tip(say('你寄拍的{0}已经售出', itemName(record.item.id)));
    if (record.type === Outcome.Kept) tip(say('行囊已满，{0}存入了拍卖记录', itemName(record.item.id)));
    dispatch(MessageDef.AUCTION_RECORD_UPDATE);
  }

  private onAuctionOnShelfItem({ auction }: { auction: Auction }): void {
    // An offer with the same id is replaced and moves to the end, so the shelf holds no duplicates
    // and its length can be compared with the limit.
    this.shelf = [...this.shelf.filter(({ id }) => id !== auction.id), auction];
    this.shelfChanged();
  }

  private onAuctionOffShelfItem({ id }: { id: number }): void {
    this.shelf = this.shelf.filter((auction) => auction.id !== id);
    this.shelfChanged();
  }

  /** The player's own offers are also part of the public list. */
  private shelfChanged(): void {
    dispatch(MessageDef.AUCTION_SHELF_UPDATE);
    dispatch(MessageDef.AUCTION_SELF_INFO_UPDATE);
    // If the offers were never requested, there is no public list to renew.
    if (!this.isInit) return;
    // Without this, InitInfo would skip the request for up to 30 seconds and the public list would
    // lack the change.
    this.isInit = false;
    this.InitInfo();
  }

  private onAuctionOnshelfItemsUpdate({ list }: { list: Auction[] }): void {
    // Updates known offers in their place. Entries that are not on the shelf are ignored; adding
    // and removing is left to the other two pushes.
    this.shelf = this.shelf.map((own) => list.find(({ id }) => id === own.id) ?? own);
    dispatch(MessageDef.AUCTION_SELF_INFO_UPDATE);
  }

  // ---- bidding

  setNoName(isNoName: boolean): void {
    AuctionModel.isNoName = isNoName;
    // Stored as '1' or '0'; initData compares with '1', so a missing value means bidding with a
    // name.
    storage.setItem(anonymityKey(), isNoName ? '1' : '0');
  }

  /** Returns false while the same bid is pending. */
  sendAuctionOffer(id: number, price: number, done?: () => void, failed?: () => void): boolean {
    const hide = AuctionModel.isNoName ? 1 : 0;
    return this.askPerRow(RequestId.auctionOffer, { id, price, hide }, UNBID, done, failed);
  }

  // ---- selling

  /** Offers an item. Returns whether a request was sent. For an artifact, `count` is its uid. */
  sendOnShelf(id: number, count: number, price: number): boolean {
    // Local checks come first, so a refusal known here costs no request: configuration and hours,
    // then the time before closing, then the number of offers.
    const rules = tables().AuctionBaseConfig;
    const [from, to] = hours(Market.Player);
    if (!rules || now() < from || now() > to) {
      // Shown in the device's time zone, like all times in the auction house.
      tip(HOURS, [from, to].map(DateUtils.format_6).join('-'));
      return false;
    }
    // stopOnShelf is in seconds. With 600 and closing at 22:00, offers are refused from 21:50:00
    // on.
    if (now() + rules.stopOnShelf * 1000 >= to) {
      tip(TOO_LATE);
      return false;
    }
    if (this.shelf.length >= rules.onShelfLimit) {
      tip(SHELF_FULL);
      return false;
    }
    // The item is given up only after the server has accepted. The answer can still be one of the
    // refusals in UNLISTED.
    return this.askPerRow(RequestId.auctionOnShelf, { id, count, price }, UNLISTED, () => this.gaveAway(id, count));
  }

  private gaveAway(id: number, uid: number): void {
    // Only for artifacts is the second value a uid. For other goods it is an amount and must not
    // be used to remove an artifact.
    if (GameModules.Config.AssetsConfig?.[id]?.type === ARTIFACT_TYPE)
      GameModules.ArtifactModel.removeArtifactByUid(uid);
    dispatch(MessageDef.AUCTION_SHELF_UPDATE);
  }

  sendOffShelf(id: number): void {
    this.askPerRow(RequestId.auctionWithdraw, { id }, { 1: () => say('已有人出价，不能撤下') });
  }

  /**
   * Sells an artifact or item back for the given price. Without a ticket nothing is sent, but
   * `failed` is still called, so the caller can handle both kinds of failure in one place.
   */
  sendRecycleItem(id: number, uid: number, price: number, failed?: () => void): void {
    if (GameModules.ItemModel.GetItemCount(TICKET) <= 0) {
      tip(NO_TICKET);
      failed?.();
      return;
    }
    // Runs after the server has accepted: the item goes first, then the reward is shown, and the
    // message comes last, when the state is up to date.
    const sold = ({ rewardInfo }: { rewardInfo: RewardInfo }): void => {
      this.gaveAway(id, uid);
      GetRewardView.OpenWithItemIconDatas(this.handleExReward(rewardInfo));
      dispatch(MessageDef.AUCTION_RECYCLE_ITEM_UPDATE);
    };
    this.askPerRow(RequestId.auctionRecycle, { id, count: uid, price }, {}, sold, failed);
  }

  /** Separates the bonus of the privilege card from the other stones. */
  handleExReward(reward: RewardInfo | null | undefined): RewardEntry[] {
    const entries = GetRewardView.RewardInfoToItemList(reward);
    // Without a valid card there is no bonus to separate, so the entries are returned unchanged.
    if (GameModules.RechargeModel.getMonthCardExpireTime(BONUS_CARD) <= now()) return entries;
    // The bonus is in ten-thousandths: 2,500 gives a factor of 1.25.
    const part = 1 + (tables().AuctionBaseConfig?.privilegeBonus ?? 0) / 10_000;
    return entries.flatMap((entry) => {
      if (entry.id !== Item.Jade) return [entry];
      // With 1.25, 101 stones give floor(80.8) = 80 and a bonus of 21. Taking the bonus as the
      // remainder keeps the total exact.
      const base = Math.floor(entry.count / part);
      return [
        { id: Item.Jade, count: base },
        { id: Item.Jade, count: entry.count - base, isEx: true },
      ];
    });
  }

  // ---- records

  private claimed({ uids, rewardInfo }: { uids: number[]; rewardInfo: RewardInfo }): void {
    // Marks the records here, so the list is right without being sent again. One claim and a claim
    // of all share this method, since both answers carry a list of uids.
    for (const record of this.records) if (uids.includes(record.uid)) record.receive = 1;
    GetRewardView.OpenWithItemIconDatas(this.handleExReward(rewardInfo));
    dispatch(MessageDef.AUCTION_RECORD_REWARD_UPDATE);
  }

  sendRecordReward(uid: number): void {
    this.askPerRow(RequestId.auctionClaim, { uid }, { 1: () => say('行囊已满，请先整理') }, this.claimed);
  }

  sendRecordRewardAll(): void {
    this.askOnce(RequestId.auctionClaimAll, {}, { 1: () => say('行囊已满，请先整理') }, this.claimed);
  }

  playRandomSound(): void {
    const sounds = OpenBoxConst.LoadSoundNew[SOUNDS] ?? [];
    // The index runs from 0 to length - 1. An empty list gives undefined, and nothing is played.
    const sound = sounds[Math.floor(Math.random() * sounds.length)];
    if (sound) GameModules.SoundManager?.PlayEffect(sound);
  }
}
