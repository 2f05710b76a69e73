// What client and local server both go by.

import type { Rows } from '../../core/config/rows';
import type { Condition } from '../../core/unlock/measures';
import type { Artifact } from '../../growth/artifacts/rules';
import type { Stack } from '../../ui/rows';

export const AUCTION = 118;
export const ARTIFACT_TYPE = 16;
/** Whoever sells to the house itself needs one. */
export const TICKET = 113;
/** Its holders get more stones. */
export const BONUS_CARD = 11_000_007;
/** So many stones stand for a token. */
export const RATE = 10;
const WHOLE = 10_000;
/** So many ms records wait; then what is still in them comes by itself. */
export const LASTS = 14 * 86_400_000;

/** Who sells. */
export enum Market {
  Player = 0,
  Royal = 1,
}

export enum Status {
  /** Until its market closes. */
  Open = 1,
  /** Somebody has bid at the last moment: it ends at a time of its own. */
  Extended = 2,
  Sold = 3,
}

/** What a player is told of an auction that he had to do with. */
export enum Outcome {
  Outbid = 1,
  Bought = 2,
  Unsold = 3,
  Sold = 4,
  /** Goods for which he had no room. */
  Kept = 5,
}

export interface Goods {
  item: Stack;
  /** Present for what is more than a count. */
  detail?: { artifact?: Artifact };
}

/** Something on offer, or sold. */
export interface Auction extends Goods {
  id: number;
  type: Market;
  status: Status;
  /** In ms: when it was put up; for those that end by themselves, when they do; for those that are sold, when they were. */
  time: number;
  /** Who sells it; empty for the house. */
  playerId: string;
  /** The highest bidder; absent before the first bid. */
  bidderId?: string;
  bidderName: string;
  price: number;
  /** Whoever pays this has it at once. */
  fixedValue: number;
  /** 0: in tokens. */
  payType: 0 | 1;
  payId: number;
}

export interface AuctionRecord extends Goods {
  uid: number;
  type: Outcome;
  time: number;
  price: number;
  payId: number;
  /** The other one; empty when he does not want to be named. */
  name: string;
  /** Above 0 once its goods are taken. */
  receive: number;
}

/** Whether something is still to be fetched. */
export const waits = ({ type, receive }: AuctionRecord): boolean => type !== Outcome.Outbid && !receive;

type ByStars = Rows<Rows<number>>;

export interface AuctionBaseRow {
  /** When players sell: seconds after the start of the day. */
  openTime: [from: number, to: number];
  /** When bids for the goods of the house are taken. Before that they are only shown. */
  royalTime: [from: number, to: number];
  /** So many seconds before the end nothing can be put up any more. */
  stopOnShelf: number;
  onShelfLimit: number;
  // In ten-thousandths:
  bidAdjustValue: number;
  royalBidAdjustValue: number;
  artifactValueRange: [least: number, most: number];
  artifactValueSuggest: number;
  taxRate: number;
  privilegeBonus: number;
  /** By quality. */
  artifactAttrRatio: Rows<number>;
  /** By quality and stars: what a skill adds that suits its artifact, and what any other adds. */
  artifactFitValue: ByStars;
  artifactStarValue: ByStars;
}

/** A season of the house. Times are read by `timeType`. */
export interface PeriodRow {
  area: number;
  showLimit?: Condition[];
  /** Servers from one number to another. */
  limitServerId?: [from: number, to: number][];
  timeType: number;
  startTime: number;
  endTime: number;
  limitStartTime: number;
  limitEndTime: number;
  isRoyal: 0 | 1;
  isPlayer: 0 | 1;
}

/** What the house sells; the local server draws from it every day. */
export interface RoyalRow {
  item: Stack;
  /** In stones. An artifact is worth what it is. */
  worth?: number;
  weight: number;
  /** Sold for this thing in place of tokens. */
  payId?: number;
}

export interface AuctionTables {
  AuctionBaseConfig?: AuctionBaseRow;
  AuctionOpenConfig?: Rows<PeriodRow>;
  AuctionRobotConfig?: Rows<{ name: number }>;
  AuctionRoyalConfig?: Rows<RoyalRow>;
  ArtifactAttrValueConfig?: Rows<{ score: number }>;
  ArtifactConfig?: Rows<{ quality: number }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/auction': AuctionTables;
  }
}

// ---- when

const SECOND = 1000;
/** A bid in the last moments gives the others so much time to answer. */
export const ANSWER = 300 * SECOND;

/** When a market opens and closes on a day that begins at `day`. */
export function hoursOf({ AuctionBaseConfig: row }: AuctionTables, market: Market, day: number): [number, number] {
  const [from, to] = (market === Market.Royal ? row?.royalTime : row?.openTime) ?? [0, 0];
  return [day + from * SECOND, day + to * SECOND];
}

interface Where {
  area?: number;
  server: number;
  now: number;
  openedAt: number;
  /** What a time of the tables means here. */
  convert(type: number, value: number): number;
  holds(conditions: PeriodRow['showLimit']): boolean;
}

/** The season that runs now. Without an area any will do. */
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

// ---- for how much

export const stonesOf = (tokens: number): number => tokens * RATE;
export const tokensOf = (stones: number): number => Math.floor(stones / RATE);

/** What the house thinks an artifact is worth, in stones. */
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

/** What the house itself pays for one, in stones. */
export const recoveryPrice = (worth: number): number => Math.floor(worth / 2);

/** Between which prices somebody can offer an artifact of such a worth, and what is advised; in tokens. */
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

/** How much one step adds, as a part of the price. */
export function stepOf({ AuctionBaseConfig: row }: AuctionTables, market: number): number {
  if (market === Market.Player) return (row?.bidAdjustValue ?? 0) / WHOLE;
  return market === Market.Royal ? (row?.royalBidAdjustValue ?? 0) / WHOLE : 1;
}

/** From how many steps to how many somebody can raise the price. The last one is the fixed price. */
export function stepsOf(tables: AuctionTables, { type, price, fixedValue, bidderId }: Offer): [number, number] {
  const most = price > 0 ? Math.ceil((fixedValue - price) / price / stepOf(tables, type)) : 0;
  return [Math.min(bidderId === undefined ? 0 : 1, most), most];
}

export function priceAfter(tables: AuctionTables, offer: Offer, steps: number): number {
  const [, most] = stepsOf(tables, offer);
  return steps >= most ? offer.fixedValue : Math.ceil(offer.price * (1 + stepOf(tables, offer.type) * steps));
}

/** The lowest bid that counts now. */
export const leastBid = (tables: AuctionTables, offer: Offer): number =>
  priceAfter(tables, offer, stepsOf(tables, offer)[0]);

/** What is left for the seller, in stones. */
export const incomeOf = ({ AuctionBaseConfig: row }: AuctionTables, tokens: number): number =>
  Math.floor(((WHOLE - (row?.taxRate ?? 0)) / WHOLE) * stonesOf(tokens));

/** With the part that the card adds. */
export const withBonus = ({ AuctionBaseConfig: row }: AuctionTables, stones: number): number =>
  Math.floor(stones * (1 + (row?.privilegeBonus ?? 0) / WHOLE));
