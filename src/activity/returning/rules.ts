import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Condition } from '../../core/unlock/measures';
import { DailySpecialType, type EventOffer, FIND_BACK, type WelfareRow } from './rows';

const WEEKLY = 2;
const WEEK = 7;

/** An item on offer today. `discount` is in tenths of the price: 10 is the full price. */
export interface DailyItem {
  rewardId: number;
  discount: number;
}

/** Additional data of the event. */
export interface ReturnExtra {
  /** Number of renewals of the daily offers. */
  refresh: number;
  dailyItems: Record<number, DailyItem>;
  /** Purchases in the exchange shop by `rewardId`. */
  buyRecords: Record<number, number>;
  /** Whether the player has chosen to stay on this server. */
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

/** The number of missed days that count, up to a limit. */
export function factorFor(tables: MissedTables, type: number, missed: number): number {
  const { activity55Max = 1, activity56Max = 1 } = tables.ActivityBaseConfig ?? {};
  return Math.min(type === FIND_BACK ? activity55Max : activity56Max, missed);
}

/** Whether a reward is completely recovered after `used` times. */
export const isFound = ({ times = 1 }: WelfareRow, used = 0): boolean => used >= times;

/** The player's data of the event with packs that become free by opening boxes. */
export interface WelfareEvent {
  id: number;
  /** Number of boxes by pack. */
  records: Readonly<Record<number, number>>;
  buyRecords: Readonly<Record<number, number>>;
}

/** Number of boxes to open until a pack is free; 0 if there is no need to wait. */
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
  // The count restarts after each claimed pack.
  if (offer.limitType && bought >= offer.limit) return 0;
  return bought || areMet(pack.showConds ?? []) ? Math.max(0, needed - (boxes[giftId] ?? 0)) : 0;
}

/** Purchase limit of a pack: once per missed day, weekly packs once per full missed week. */
export const packLimit = ({ limit, limitType }: Pick<EventOffer, 'limit' | 'limitType'>, factor: number): number =>
  limit * (limitType === WEEKLY ? Math.floor(factor / WEEK) : factor);

export const priceOf = (cost: number, discount: number): number => Math.floor((cost * discount) / 10);

/** Maximum number of renewals: one less than the missed days. */
export const mostRefreshes = (factor: number): number => Math.max(0, factor - 1);

type Bought = Readonly<Record<number, number>>;
const isSpecial =
  (type: DailySpecialType) =>
  ({ special }: EventOffer): boolean =>
    special === type;

/** Whether the bundle of the second group is no longer available, because one of its offers was bought. */
export const isGroupBroken = (offers: readonly EventOffer[], bought: Bought): boolean =>
  offers.filter(isSpecial(DailySpecialType.limit)).some(({ shopId }) => (bought[shopId] ?? 0) > 0);

/** Purchase limit of an entry in its period. */
export function limitOf(offer: EventOffer, offers: readonly EventOffer[], bought: Bought, factor: number): number {
  if (!offer.special) return packLimit(offer, factor);
  return offer.special === DailySpecialType.allLimitBuy && isGroupBroken(offers, bought) ? 0 : offer.limit;
}
