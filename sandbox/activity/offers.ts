import { records } from '../../src/core/config/rows';
import type { Context } from '../core/Context';
import type { Purchase } from '../core/Feature';
import { periodOf } from '../shop/periods';
import { kindOf, type Run } from './Kind';
import { runs } from './runs';

/** An entry sold by an activity, with its purchase limit per period. */
export interface Offer {
  shopId: number;
  limit: number;
  /** 0: no reset. */
  limitType: number;
}

const offersOf = ({ context, row }: Run): Offer[] => records(context.row('ActivityShopConfig', row.id));

/** Remaining purchases of an entry sold by a running activity; undefined if none sells it. Refuses entries whose conditions are not met. */
export function offerOf(context: Context, shopId: number): number | undefined {
  for (const run of runs(context)) {
    const offer = offersOf(run).find((one) => one.shopId === shopId);
    if (!offer) continue;
    renewOffers(run);
    kindOf(run.row.activityType)?.checkOffer?.(run, shopId);
    const limit = kindOf(run.row.activityType)?.limitOf?.(run, offer) ?? offer.limit;
    return offer.limitType ? limit - (run.progress.buyRecords[shopId] ?? 0) : Number.POSITIVE_INFINITY;
  }
  return undefined;
}

/** Whether the activities that sell an entry have ended. For one more day, payments can be completed, but no new ones begin. */
export function isSaleOver(context: Context, shopId: number): boolean {
  const sellers = runs(context).filter((run) => offersOf(run).some((offer) => offer.shopId === shopId));
  return sellers.length > 0 && sellers.every(({ turn }) => context.now >= turn.end);
}

/** Counts a purchase. Returns false if the activity does not sell the entry. */
export function countPurchase(run: Run, { shopId, count }: Purchase): boolean {
  if (!offersOf(run).some((offer) => offer.shopId === shopId)) return false;
  renewOffers(run);
  const { buyRecords, boughtAt } = run.progress;
  buyRecords[shopId] = (buyRecords[shopId] ?? 0) + count;
  boughtAt[shopId] = run.context.now;
  return true;
}

/**
 * Resets daily, weekly and monthly purchase limits when their period is over: when the player's new day begins, and before each purchase,
 * because a payment can arrive earlier.
 */
export function renewOffers(run: Run): void {
  const { buyRecords, boughtAt } = run.progress;
  for (const { shopId, limitType } of offersOf(run))
    if (periodOf(limitType, boughtAt[shopId] ?? 0) !== periodOf(limitType, run.context.now)) delete buyRecords[shopId];
}
