import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Auction, AuctionRecord } from './rules';

/** An auction as one player sees it. */
export interface ShownAuction extends Auction {
  /** 1: the highest bidder does not want to be named. */
  hidename: 0 | 1;
  /** Whether he has bid himself. */
  hasOffer: boolean;
}

export type AuctionChange = Pick<
  ShownAuction,
  'id' | 'status' | 'bidderId' | 'price' | 'time' | 'hidename' | 'bidderName'
>;

/** What comes with the player's record. */
export interface AuctionRecordPart {
  /** What he has on offer. */
  shelf: Auction[];
  records: AuctionRecord[];
}

/** Why nothing is put up. */
export enum Unlisted {
  Closed = 1,
  NotAllowed = 2,
  Price = 3,
  Full = 4,
}

/** Why a bid does not count. */
export enum Unbid {
  Gone = 1,
  Over = 2,
  /** Somebody was faster. */
  TooLow = 3,
}

type Claimed = { result: 0; uids: number[]; rewardInfo: RewardInfo } | { result: 1 };

declare module '../../net/protocol/messages' {
  interface Requests {
    /** For an artifact `count` is its uid. The price is in tokens. */
    auctionOnShelf(fields: { id: number; count: number; price: number }): { result: 0 | Unlisted };
    /** The house pays what it thinks right, whatever the price says. */
    auctionRecycle(fields: {
      id: number;
      count: number;
      price: number;
    }): { result: 0; rewardInfo: RewardInfo } | { result: 1 };
    /** The push of the same name follows. */
    auctionInfo(fields: object): object;
    auctionOffer(fields: { id: number; price: number; hide: 0 | 1 }): { result: 0 | Unbid };
    /** 1: somebody has bid, or it is over. */
    auctionWithdraw(fields: { id: number }): { result: 0 | 1 };
    /** 1: there is no room for it. */
    auctionClaim(fields: { uid: number }): Claimed;
    auctionClaimAll(fields: object): Claimed;
  }
  interface Pushes {
    auctionInfo: { auctions: ShownAuction[]; deals: ShownAuction[] };
    auctionRecord: { record: AuctionRecord };
    auctionOnShelf: { auction: Auction };
    auctionOffShelf: { id: number };
    auctionChanges: { list?: AuctionChange[] };
    /** The player's own ones as they are now. */
    auctionOwn: { list: Auction[] };
  }
}
