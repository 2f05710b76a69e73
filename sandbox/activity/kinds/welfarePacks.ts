import { WELFARE } from '../../../src/activity/packShops/rules';
import { records } from '../../../src/core/config/rows';
import type { ShopRow } from '../../../src/shop/shop/rows';
import type { Stack } from '../../items/counts';
import { conditionsHold } from '../../unlock';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { countPurchase } from '../offers';

interface Waiting {
  row: ShopRow;
  /** Number of opened boxes that makes the pack free. */
  count: number;
}

/** The packs that become free with opened boxes and can still be claimed. */
function packsOf(run: Run): Waiting[] {
  const { context, progress } = run;
  const needs = context.row('Activity19Config', run.row.id) ?? {};
  return records(run.context.row('ActivityShopConfig', run.row.id)).flatMap(({ shopId, limit, limitType }) => {
    const row = context.row('ShopConfig', shopId);
    const count = needs[shopId]?.count;
    const isLeft = !limitType || (progress.buyRecords[shopId] ?? 0) < limit;
    return row && count && isLeft && conditionsHold(context, row.showConds ?? []) ? [{ row, count }] : [];
  });
}

/** Claims all packs that are free now, and resets their box counters. */
function takeDue(run: Run): Stack[] {
  const due = packsOf(run).filter(({ row, count }) => (run.progress.records[row.id] ?? 0) >= count);
  return due.flatMap(({ row }): readonly Stack[] => {
    delete run.progress.records[row.id];
    countPurchase(run, { shopId: row.id, count: 1, paid: 0, at: run.context.now });
    return row.rewards;
  });
}

/** Packs that become free after a number of opened boxes. `records` counts the boxes by pack. */
export const welfarePacks: Kind = {
  type: WELFARE,
  operate: {
    0: (run) => orRefuse(takeDue(run)),
  },
  over: (run) => sendLeftovers(run, '福利礼包', takeDue(run)),
  answered(run, name, { boxes }) {
    if (name !== 'openBox' || !boxes) return false;
    const { records } = run.progress;
    const waiting = packsOf(run).filter(({ row, count }) => (records[row.id] ?? 0) < count);
    for (const { row, count } of waiting) records[row.id] = Math.min(count, (records[row.id] ?? 0) + boxes);
    return waiting.length > 0;
  },
};
