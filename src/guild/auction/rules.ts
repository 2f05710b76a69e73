// Rules shared by the client and the local server.

import type { Rows } from '../../core/config/rows';
import type { Condition } from '../../core/unlock/measures';
import type { Artifact } from '../../growth/artifacts/rules';
import type { Stack } from '../../ui/rows';

export const AUCTION = 118;
export const ARTIFACT_TYPE = 16;
/** Item needed for selling to the auction house. */
export const TICKET = 113;
/** Privilege card that increases the stones received. */
export const BONUS_CARD = 11_000_007;
/** Stones per token. */
export const RATE = 10;
const WHOLE = 10_000;

/** Seller of the goods. */
export enum Market {
  Player = 0,
  Royal = 1,
}

export enum Status {
  /** Open until the end of the market hours. */
  Open = 1,
  /** Extended by a late bid, so it has its own end. */
  Extended = 2,
  Sold = 3,
}

/** Result of an auction for a participant. */
export enum Outcome {
  Outbid = 1,
  Bought = 2,
  Unsold = 3,
  Sold = 4,
  /** Goods that did not fit into the player's bag. */
  Kept = 5,
}

export interface Goods {
  item: Stack;
  /** Only for goods with individual properties. */
  detail?: { artifact?: Artifact };
}

/** A current or finished auction. */
export interface Auction extends Goods {
  id: number;
  type: Market;
  status: Status;
  /** Time in ms: of the offer; of the end, for extended auctions; of the sale, for sold goods. */
  time: number;
  /** Seller's player id; "" for the auction house. */
  playerId: string;
  /** The highest bidder; absent before the first bid. */
  bidderId?: string;
  bidderName: string;
  price: number;
  /** Buyout price. */
  fixedValue: number;
  /** 0: paid in tokens. */
  payType: 0 | 1;
  /** The currency; by default the token of the player's area. */
  payId?: number;
}

export interface AuctionRecord extends Goods {
  uid: number;
  type: Outcome;
  time: number;
  price: number;
  /** As in `Auction`. */
  payId?: number;
  /** Name of the other party; "" if anonymous. */
  name: string;
  /** Above 0, the goods were claimed. */
  receive: number;
}

/** Whether a record has unclaimed goods. */
export const waits = ({ type, receive }: AuctionRecord): boolean => type !== Outcome.Outbid && !receive;

type ByStars = Rows<Rows<number>>;

export interface AuctionBaseRow {
  /** Hours of the players' market, in seconds since midnight. */
  openTime: [from: number, to: number];
  /** Hours in which bids for the house's goods are accepted. They are only shown before. */
  royalTime?: [from: number, to: number];
  /** Seconds before the end from which nothing can be offered. */
  stopOnShelf: number;
  onShelfLimit: number;
  // In 1/10000:
  bidAdjustValue: number;
  royalBidAdjustValue: number;
  artifactValueRange: [least: number, most: number];
  artifactValueSuggest: number;
  taxRate: number;
  privilegeBonus: number;
  /** By quality. */
  artifactAttrRatio: Rows<number>;
  /** Value of a skill by quality and stars: if it matches the artifact, and if not. */
  artifactFitValue: ByStars;
  artifactStarValue: ByStars;
}

/** An auction season. `timeType` determines the format of the times. */
export interface PeriodRow {
  area: number;
  showLimit?: Condition[];
  /** Ranges of server ids. */
  limitServerId?: [from: number, to: number][];
  timeType: number;
  startTime: number;
  endTime: number;
  limitStartTime: number;
  limitEndTime: number;
  isRoyal: 0 | 1;
  isPlayer: 0 | 1;
}

/** Goods of the auction house. The local server draws from them every day. */
export interface RoyalRow {
  item: Stack;
  /** Value in stones. For an artifact it is calculated. */
  worth?: number;
  weight: number;
  /** Item used as currency instead of tokens. */
  payId?: number;
}

export interface AuctionTables {
  AuctionBaseConfig?: AuctionBaseRow;
  AuctionOpenConfig?: Rows<PeriodRow>;
  AuctionRoyalConfig?: Rows<RoyalRow>;
  ArtifactAttrValueConfig?: Rows<{ score: number }>;
  ArtifactConfig?: Rows<{ quality: number }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/auction': AuctionTables;
  }
}

// ---- times

const SECOND = 1000;
/** Remaining time in ms after a late bid. */
export const ANSWER = 300 * SECOND;

/** The opening and closing time of a market on the day that starts at `day`. */
export function hoursOf({ AuctionBaseConfig: row }: AuctionTables, market: Market, day: number): [number, number] {
  const [from, to] = (market === Market.Royal && row?.royalTime) || (row?.openTime ?? [0, 0]);
  return [day + from * SECOND, day + to * SECOND];
}

interface Where {
  area?: number;
  server: number;
  now: number;
  openedAt: number;
  /** Converts a time of the tables to ms. */
  convert(type: number, value: number): number;
  holds(conditions: PeriodRow['showLimit']): boolean;
}

/** The current season, optionally of an area. */
export function periodOf({ AuctionOpenConfig }: AuctionTables, where: Where): PeriodRow | undefined {
  const { area, server, now, openedAt, convert, holds } = where;
  return Object.values(AuctionOpenConfig ?? {}).find((row) => {
    if (!row || (area !== undefined && row.area !== area) || !row.showLimit || !holds(row.showLimit)) return false;
    if (row.limitServerId && !row.limitServerId.some(([from, to]) => from <= server && server <= to)) return false;
    const at = (value: number): number => convert(row.timeType, value);
    const [first, last] = [at(row.limitStartTime), at(row.limitEndTime)];
    return (
      at(row.startTime) < now && now < at(row.endTime) && (!first || openedAt >= first) && (!last || openedAt <= last)
    );
  });
}

// ---- prices

export const stonesOf = (tokens: number): number => tokens * RATE;
export const tokensOf = (stones: number): number => Math.floor(stones / RATE);

/** Estimated value of an artifact in stones. */
export function worthOf(
  tables: AuctionTables,
  { id, extraAttrs, skillLv }: Pick<Artifact, 'id' | 'extraAttrs' | 'skillLv'>,
  fits: boolean,
): number {
  const { AuctionBaseConfig: row, ArtifactAttrValueConfig: scores, ArtifactConfig } = tables;
  const quality = ArtifactConfig?.[id]?.quality ?? 0;
  const score = extraAttrs.reduce((sum, { type, value }) => sum + (scores?.[type]?.score ?? 0) * value, 0);
  const bonus = (fits ? row?.artifactFitValue : row?.artifactStarValue)?.[quality]?.[skillLv] ?? 0;
  return Math.floor((row?.artifactAttrRatio[quality] ?? 0) * score + bonus);
}

/** Price in stones that the auction house pays for an artifact. */
export const recoveryPrice = (worth: number): number => Math.floor(worth / 2);

/** Allowed price range and suggested price for an artifact of this value, in tokens. */
export function listingPrices({ AuctionBaseConfig: row }: AuctionTables, worth: number) {
  const price = tokensOf(worth);
  const [least, most] = row?.artifactValueRange ?? [0, 0];
  return {
    least: Math.max(1, Math.ceil(price * (least / WHOLE))),
    most: Math.max(1, Math.floor(price * (most / WHOLE))),
    advised: Math.max(1, Math.floor(((row?.artifactValueSuggest ?? 0) / WHOLE) * price)),
    step: Math.floor(price * ((row?.bidAdjustValue ?? 0) / WHOLE)),
  };
}

type Offer = Pick<Auction, 'type' | 'price' | 'fixedValue' | 'bidderId'>;

/** Minimum raise, as a fraction of the price. */
export function stepOf({ AuctionBaseConfig: row }: AuctionTables, market: number): number {
  if (market === Market.Player) return (row?.bidAdjustValue ?? 0) / WHOLE;
  return market === Market.Royal ? (row?.royalBidAdjustValue ?? 0) / WHOLE : 1;
}

/** Possible number of steps for a bid. The last one is the buyout price. */
export function stepsOf(tables: AuctionTables, { type, price, fixedValue, bidderId }: Offer): [number, number] {
  const most = price > 0 ? Math.ceil((fixedValue - price) / price / stepOf(tables, type)) : 0;
  return [Math.min(bidderId === undefined ? 0 : 1, most), most];
}

export function priceAfter(tables: AuctionTables, offer: Offer, steps: number): number {
  const [, most] = stepsOf(tables, offer);
  return steps >= most ? offer.fixedValue : Math.ceil(offer.price * (1 + stepOf(tables, offer.type) * steps));
}

/** The minimum valid bid. */
export const leastBid = (tables: AuctionTables, offer: Offer): number =>
  priceAfter(tables, offer, stepsOf(tables, offer)[0]);

/** The seller's income after tax, in stones. */
export const incomeOf = ({ AuctionBaseConfig: row }: AuctionTables, tokens: number): number =>
  Math.floor(((WHOLE - (row?.taxRate ?? 0)) / WHOLE) * stonesOf(tokens));

/** Adds the bonus of the privilege card. */
export const withBonus = ({ AuctionBaseConfig: row }: AuctionTables, stones: number): number =>
  Math.floor(stones * (1 + (row?.privilegeBonus ?? 0) / WHOLE));
