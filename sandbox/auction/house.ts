import type { AuctionChange, ShownAuction } from '../../src/guild/auction/messages';
import {
  ANSWER,
  type Auction,
  type AuctionBaseRow,
  type AuctionRecord,
  type Goods,
  hoursOf,
  incomeOf,
  Market,
  Outcome,
  type PeriodRow,
  periodOf,
  Status,
  stonesOf,
  waits,
} from '../../src/guild/auction/rules';
import type { Context, WorldContext } from '../core/Context';
import { DAY, startOfDay } from '../core/days';
import type { Server } from '../core/Server';
import { give } from '../items/counts';
import { sendLetter } from '../mail';

/** An auction as stored by the server. */
export interface Lot extends Auction {
  sellerName: string;
  /** The highest bidder is anonymous. */
  hides: boolean;
  payId: number;
  /** Ids of the players who have bid. */
  bidders: string[];
  /** Estimated value in stones. */
  worth: number;
  /** Time at which the next bot considers a bid. */
  lookAt: number;
}

export interface House {
  newest: number;
  /** The latest ones that were sold, the newest last. */
  deals: Lot[];
  // Balances in stones: of all bots together, and of the auction house.
  purse: number;
  till: number;
  /** Start of the day whose house goods are on sale. */
  day: number;
  /** Time at which a bot offers the next item. */
  offerAt: number;
}

declare module '../core/records' {
  interface World {
    auction: House;
  }
  interface Player {
    auction: { newest: number; records: AuctionRecord[] };
  }
}

const MOST_DEALS = 40;
/** Maximum number of stored records without unclaimed goods. */
const MOST_RECORDS = 40;
/** Time in ms before a purchased artifact can be sold again. */
const KEPT = DAY;

export const rulesOf = (context: WorldContext): AuctionBaseRow | undefined => context.tables.AuctionBaseConfig;

type Place = Pick<WorldContext, 'server' | 'worldId'>;

/** The auction house, read-only. Use `context.world.auction` to change it. */
export const houseOf = ({ server, worldId }: Place): House => server.worlds.get(worldId)!.auction;

/** Auctions by id, in one record for each world. Each is a member of its own, so that a bid does not write all others. */
const storeOf = ({ stores }: Server) => stores.of<Record<number, Lot>>('lots');

/** The current auctions, read-only. */
export const lotsOf = ({ server, worldId }: Place): Lot[] => Object.values(storeOf(server).get(worldId) ?? {});

/** The record of the current auctions, for changes. */
export function lotsFor({ server, worldId }: Place): Record<number, Lot> {
  const store = storeOf(server);
  store.lend(worldId);
  return store.get(worldId) ?? store.add(worldId, {});
}

/** The current season whose conditions are met. */
export function seasonOf(
  { server, worldId, now, tables }: WorldContext,
  holds: (conditions: PeriodRow['showLimit']) => boolean = () => true,
): PeriodRow | undefined {
  const openedAt = startOfDay(server.worlds.get(worldId)!.openedAt);
  const convert = (type: number, value: number): number =>
    type === 2 || !value ? value : type === 3 ? openedAt + (value - 1) * DAY : 0;
  return periodOf(tables, { server: worldId, now, openedAt, convert, holds });
}

export const endOf = (context: WorldContext, lot: Lot): number =>
  lot.status === Status.Open ? hoursOf(context.tables, lot.type, startOfDay(lot.time))[1] : lot.time;

/** Whether an auction accepts bids at a time. An extended one may continue after midnight. */
export const isRunning = (context: WorldContext, lot: Lot, at: number): boolean =>
  lot.status !== Status.Sold &&
  (lot.status === Status.Extended || at >= hoursOf(context.tables, lot.type, startOfDay(lot.time))[0]) &&
  at < endOf(context, lot);

/** Converts a price in the auction's currency to stones. */
export const inStones = ({ payType }: Lot, price: number): number => (payType ? price : stonesOf(price));

// ---- data for the client

/** Updated data of an auction. Hides an anonymous bidder's name from everyone except himself. */
function changeFor(lot: Lot, viewer: string): AuctionChange {
  const { id, status, price, time, hides, bidderId } = lot;
  const isKnown = !hides || bidderId === viewer;
  return {
    ...{ id, status, price, time, hidename: hides ? 1 : 0, bidderName: isKnown ? lot.bidderName : '' },
    ...(bidderId !== undefined && { bidderId: isKnown ? bidderId : '' }),
  };
}

const partOf = ({ sellerName, hides, bidders, worth, lookAt, ...auction }: Lot): Auction => auction;

export const shownTo = (lot: Lot, viewer: string): ShownAuction => ({
  ...partOf(lot),
  ...changeFor(lot, viewer),
  hasOffer: lot.bidders.includes(viewer),
});

/** Data of an auction for its seller. */
export const ownOf = (lot: Lot): Auction => ({ ...partOf(lot), ...changeFor(lot, lot.playerId) });

export const shelfOf = (context: WorldContext, id: string): Lot[] =>
  lotsOf(context).filter((lot) => lot.type === Market.Player && lot.playerId === id);

/** Sends the state of an auction to all online players. */
export function tellOf(context: WorldContext, lot: Lot): void {
  for (const player of context.playing) {
    const { push } = context.of(player);
    push('auctionChanges', { list: [changeFor(lot, player.id)] });
    if (player.id === lot.playerId && lot.status !== Status.Sold) push('auctionOwn', { list: [ownOf(lot)] });
  }
}

// ---- messages to participants

const playerOf = (context: WorldContext, id: string | undefined): Context | undefined => {
  const player = id ? context.server.players.get(id) : undefined;
  return player && context.of(player);
};

/** Mail texts for players who are offline. */
const LETTERS: Record<Outcome, string> = {
  [Outcome.Outbid]: '你在拍卖行的出价已被超过，所出的钱已如数退回。',
  [Outcome.Bought]: '恭喜道友拍得宝物！它正在拍卖行的记录中等你领取。',
  [Outcome.Unsold]: '你寄拍的宝物无人问津，请到拍卖行的记录中取回。',
  [Outcome.Sold]: '你寄拍的宝物已经售出，货款在拍卖行的记录中等你领取。',
  [Outcome.Kept]: '你的宝物无处安放，暂存在拍卖行的记录中。',
};

export function note(his: Context, one: Omit<AuctionRecord, 'uid' | 'receive'> & { payId: number }): void {
  const { auction } = his.player;
  const record = { ...one, uid: ++auction.newest, receive: 0 };
  const over = auction.records.filter((other) => !waits(other)).slice(0, -MOST_RECORDS);
  auction.records = [...auction.records.filter((other) => !over.includes(other)), record];
  his.push('auctionRecord', { record });
  if (his.server.game.connectionOf(his.player)) return;
  const isBack = one.type === Outcome.Outbid;
  const goods = isBack ? [{ id: one.payId, count: one.price }] : [];
  sendLetter(his, { title: '拍卖行来信', text: LETTERS[one.type], goods, isTaken: isBack });
}

const goodsOf = ({ item, detail }: Goods): Goods => (detail ? { item, detail } : { item });

// ---- course of an auction

export function putUp(
  context: WorldContext,
  one: Pick<Lot, 'type' | 'item' | 'detail' | 'playerId' | 'sellerName' | 'price' | 'fixedValue' | 'worth'> &
    Partial<Pick<Lot, 'payType'>> & { payId: number; time?: number; lookAt: number },
): Lot {
  const { auction } = context.world;
  const lot: Lot = {
    payType: 0,
    time: context.now,
    ...one,
    id: ++auction.newest,
    status: Status.Open,
    bidderName: '',
    hides: false,
    bidders: [],
  };
  lotsFor(context)[lot.id] = lot;
  return lot;
}

/** Refunds the previous highest bidder. */
function giveBack(context: WorldContext, lot: Lot, name: string, at: number): void {
  if (lot.bidderId === undefined) return;
  const { price, payId } = lot;
  const his = playerOf(context, lot.bidderId);
  if (!his) {
    context.world.auction.purse += inStones(lot, price);
    return;
  }
  give(his, [{ id: payId, count: price }]);
  note(his, { ...goodsOf(lot), type: Outcome.Outbid, time: at, price, payId, name });
}

/** Registers a bid that is already paid. A player who raises his own bid pays only the difference. */
export function bid(
  context: WorldContext,
  lot: Lot,
  bidder: { id: string; name: string; hides?: boolean },
  price: number,
  at: number,
): void {
  const { id, name, hides = false } = bidder;
  if (lot.bidderId !== id) giveBack(context, lot, hides ? '' : name, at);
  Object.assign(lot, { bidderId: id, bidderName: name, hides, price });
  if (price >= lot.fixedValue) sell(context, lot, at);
  else if (endOf(context, lot) < at + ANSWER) Object.assign(lot, { status: Status.Extended, time: at + ANSWER });
}

function takeDown(context: WorldContext, lot: Lot): void {
  delete lotsFor(context)[lot.id];
  playerOf(context, lot.playerId)?.push('auctionOffShelf', { id: lot.id });
}

function sell(context: WorldContext, lot: Lot, at: number): void {
  const { auction } = context.world;
  takeDown(context, lot);
  Object.assign(lot, { status: Status.Sold, time: at });
  auction.deals = [...auction.deals, lot].slice(-MOST_DEALS);
  const { price, payId, sellerName, hides } = lot;
  const buyer = playerOf(context, lot.bidderId);
  const seller = playerOf(context, lot.playerId);
  const goods = structuredClone(goodsOf(lot));
  if (goods.detail?.artifact) goods.detail.artifact.auctionLimit = at + KEPT;
  if (buyer) note(buyer, { ...goods, type: Outcome.Bought, time: at, price, payId, name: sellerName });
  // The tax is deducted when the seller collects the money.
  if (seller) {
    const name = hides ? '' : lot.bidderName;
    note(seller, { ...goodsOf(lot), type: Outcome.Sold, time: at, price, payId, name });
    return;
  }
  const income = lot.type === Market.Player ? incomeOf(context.tables, price) : 0;
  auction.purse += income;
  auction.till += inStones(lot, price) - income;
}

/** Ends an auction whose time is over. */
export function finish(context: WorldContext, lot: Lot): void {
  const at = endOf(context, lot);
  if (lot.bidderId !== undefined) {
    sell(context, lot, at);
    return;
  }
  takeDown(context, lot);
  const { price, payId } = lot;
  const owner = playerOf(context, lot.playerId);
  if (owner) note(owner, { ...goodsOf(lot), type: Outcome.Unsold, time: at, price, payId, name: '' });
}

/** Cancels an auction on request of the seller and returns the goods. */
export function withdraw(context: WorldContext, lot: Lot): Goods {
  takeDown(context, lot);
  return goodsOf(lot);
}
