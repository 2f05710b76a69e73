import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Auction, AuctionRecord } from './rules';

/** An auction as it is sent to a player. */
export interface ShownAuction extends Auction {
  /** 1: the highest bidder is anonymous. */
  hidename: 0 | 1;
  /** The player has bid. */
  hasOffer: boolean;
}

export type AuctionChange = Pick<
  ShownAuction,
  'id' | 'status' | 'bidderId' | 'price' | 'time' | 'hidename' | 'bidderName'
>;

/** Auction data in the player's record at login. */
export interface AuctionRecordPart {
  /** The player's own offers. */
  shelf: Auction[];
  records: AuctionRecord[];
}

/** Reasons why an item cannot be offered. */
export enum Unlisted {
  Closed = 1,
  NotAllowed = 2,
  Price = 3,
  Full = 4,
}

/** Reasons why a bid is refused. */
export enum Unbid {
  Gone = 1,
  Over = 2,
  /** Another player has bid more. */
  TooLow = 3,
}

type Claimed = { result: 0; uids: number[]; rewardInfo: RewardInfo } | { result: 1 };

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Offers an item. For an artifact, `count` is its uid. The price is in tokens. */
    auctionOnShelf(fields: { id: number; count: number; price: number }): { result: 0 | Unlisted };
    /** Sells an artifact to the auction house. The server determines the price; `price` is ignored. */
    auctionRecycle(fields: {
      id: number;
      count: number;
      price: number;
    }): { result: 0; rewardInfo: RewardInfo } | { result: 1 };
    /** Requests the offers. The push of the same name follows. */
    auctionInfo(fields: object): object;
    auctionOffer(fields: { id: number; price: number; hide: 0 | 1 }): { result: 0 | Unbid };
    /** Cancels an offer. 1: there is a bid, or the auction is over. */
    auctionWithdraw(fields: { id: number }): { result: 0 | 1 };
    /** Claims goods. 1: the bag is full. */
    auctionClaim(fields: { uid: number }): Claimed;
    auctionClaimAll(fields: object): Claimed;
  }
  interface Pushes {
    auctionInfo: { auctions: ShownAuction[]; deals: ShownAuction[] };
    auctionRecord: { record: AuctionRecord };
    auctionOnShelf: { auction: Auction };
    auctionOffShelf: { id: number };
    auctionChanges: { list?: AuctionChange[] };
    /** The current state of the player's own auctions. */
    auctionOwn: { list: Auction[] };
  }
}
