import { LimitType, type PayRow, type ShopRow } from '../../src/shop/shop/rows';
import { byId, stacks } from '../kit/rows';
import { words } from '../kit/words';
import type { Offer } from './goods';

const CENTS_FOR_A_YUAN = 15;

function shopRow({ called, gives, first, daily, costs, yuan, ...row }: Offer): ShopRow {
  return {
    limit: 0,
    priority: row.id % 100,
    conditions: [],
    showConds: [],
    ...row,
    // `ActivityShopConfig` contains the limits of events. The shop counts purchases forever, and would refuse them in the next run.
    ...(row.limitType === LimitType.Event && { limit: 0 }),
    payId: yuan ? row.id : 0,
    cost: stacks(costs),
    rewards: stacks(gives),
    ...(called && { name: words(called) }),
    ...(first && { firstRewards: stacks(first) }),
    ...(daily && { extraRewards: stacks(daily) }),
  };
}

/** Creates the tables for all offers. */
export function sold(offers: readonly Offer[]) {
  const pays = offers.flatMap(({ id, called, yuan }): PayRow[] =>
    yuan ? [{ id, name: called ? words(called) : 0, priceR: yuan, priceD: yuan * CENTS_FOR_A_YUAN }] : [],
  );
  return { ShopConfig: byId(offers.map(shopRow)), PayConfig: byId(pays) };
}
