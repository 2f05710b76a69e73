import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Condition } from '../../core/unlock/measures';
import { DailySpecialType, type EventOffer, FIND_BACK, type WelfareRow } from './rows';

const WEEKLY = 2;
const WEEK = 7;

/** Goods on offer today. The discount is in tenths of the price: 10 is all of it. */
export interface DailyItem {
  rewardId: number;
  discount: number;
}

/** What the event keeps of a player besides the usual numbers. */
export interface ReturnExtra {
  /** How often he has renewed the daily specials. */
  refresh: number;
  dailyItems: Record<number, DailyItem>;
  /** Purchases in the exchange shop, by `rewardId`. */
  buyRecords: Record<number, number>;
  /** He has said that he goes on here. */
  stays?: boolean;
}

/** The tables of both events. */
export interface MissedTables {
  ActivityBaseConfig?: { activity55Max?: number; activity56Max?: number };
  Activity55Config?: Rows<Rows<WelfareRow>>;
  Activity56WelfareConfig?: Rows<Rows<WelfareRow>>;
}

export const missedRows = (tables: MissedTables, type: number, id: number): WelfareRow[] =>
  records((type === FIND_BACK ? tables.Activity55Config : tables.Activity56WelfareConfig)?.[id]);

/** Every missed day counts, up to a limit. */
export function factorFor(tables: MissedTables, type: number, missed: number): number {
  const { activity55Max = 1, activity56Max = 1 } = tables.ActivityBaseConfig ?? {};
  return Math.min(type === FIND_BACK ? activity55Max : activity56Max, missed);
}

/** Whether something is found again, when it has brought more so often. */
export const isFound = ({ times = 1 }: WelfareRow, used = 0): boolean => used >= times;

/** What is kept of a player in the event whose packs are free after so many boxes. */
export interface WelfareEvent {
  id: number;
  /** Boxes by pack. */
  records: Readonly<Record<number, number>>;
  buyRecords: Readonly<Record<number, number>>;
}

/** So many boxes must still be opened before a pack is free; 0 when nothing has to be waited for. */
export function boxesUntilFree(
  tables: Tables,
  { id, records: boxes, buyRecords }: WelfareEvent,
  giftId: number,
  areMet: (conditions: readonly Condition[]) => boolean,
): number {
  const offer = tables.ActivityShopConfig?.[id]?.[giftId];
  const pack = tables.ShopConfig?.[giftId];
  const needed = tables.Activity19Config?.[id]?.[giftId]?.count;
  if (!offer || !pack || !needed) return 0;
  const bought = buyRecords[giftId] ?? 0;
  // The count begins anew with each pack that was taken.
  if (offer.limitType && bought >= offer.limit) return 0;
  return bought || areMet(pack.showConds ?? []) ? Math.max(0, needed - (boxes[giftId] ?? 0)) : 0;
}

/** Packs can be bought for each missed day; those of a week for each whole week. */
export const packLimit = ({ limit, limitType }: Pick<EventOffer, 'limit' | 'limitType'>, factor: number): number =>
  limit * (limitType === WEEKLY ? Math.floor(factor / WEEK) : factor);

export const priceOf = (cost: number, discount: number): number => Math.floor((cost * discount) / 10);

/** Today's specials are one day's; those of the missed days come by renewing them. */
export const mostRefreshes = (factor: number): number => Math.max(0, factor - 1);

type Bought = Readonly<Record<number, number>>;
const isSpecial =
  (type: DailySpecialType) =>
  ({ special }: EventOffer): boolean =>
    special === type;

/** The whole second group is sold only while nothing of it was bought. */
export const isGroupBroken = (offers: readonly EventOffer[], bought: Bought): boolean =>
  offers.filter(isSpecial(DailySpecialType.limit)).some(({ shopId }) => (bought[shopId] ?? 0) > 0);

/** How often an entry can be bought in its period. */
export function limitOf(offer: EventOffer, offers: readonly EventOffer[], bought: Bought, factor: number): number {
  if (!offer.special) return packLimit(offer, factor);
  return offer.special === DailySpecialType.allLimitBuy && isGroupBroken(offers, bought) ? 0 : offer.limit;
}
