import type { Context } from '../core/Context';
import type { Purchase } from '../core/Feature';
import { periodOf } from '../shop/periods';
import { kindOf, type Run } from './Kind';
import { runs } from './runs';

/** What an activity sells, and how often in a period. */
export interface Offer {
  shopId: number;
  limit: number;
  /** 0: without end. */
  limitType: number;
}

const offersOf = ({ context, row }: Run): Offer[] =>
  Object.values(context.row<Record<number, Offer>>('ActivityShopConfig', row.id) ?? {});

/** How often the player can still buy an entry that a running activity sells; nothing for entries that none has. Refuses what waits for something. */
export function offerOf(context: Context, shopId: number): number | undefined {
  for (const run of runs(context)) {
    const offer = offersOf(run).find((one) => one.shopId === shopId);
    if (!offer) continue;
    kindOf(run.row.activityType)?.checkOffer?.(run, shopId);
    const limit = kindOf(run.row.activityType)?.limitOf?.(run, offer) ?? offer.limit;
    return offer.limitType ? limit - (run.progress.buyRecords[shopId] ?? 0) : Number.POSITIVE_INFINITY;
  }
  return undefined;
}

/** False when the activity does not sell it. */
export function countPurchase(run: Run, { shopId, count }: Purchase): boolean {
  if (!offersOf(run).some((offer) => offer.shopId === shopId)) return false;
  const { buyRecords, boughtAt } = run.progress;
  buyRecords[shopId] = (buyRecords[shopId] ?? 0) + count;
  boughtAt[shopId] = run.context.now;
  return true;
}

/** What is sold by the day, the week or the month can be bought again when that is over. */
export function renewOffers(run: Run): void {
  const { buyRecords, boughtAt } = run.progress;
  for (const { shopId, limitType } of offersOf(run))
    if (periodOf(limitType, boughtAt[shopId] ?? 0) !== periodOf(limitType, run.context.now)) delete buyRecords[shopId];
}
