import type { PayRow, ShopRow } from '../../src/shop/shop/rows';
import type { Offer } from './goods';

const NAME = 95_001_000;
const CENTS_FOR_A_YUAN = 15;

/** Whole numbers come in their order; the most precious thing, jade, stands first. */
const stacks = (items: Offer['gives'] = {}) =>
  (Array.isArray(items) ? items : Object.entries(items)).map(([id, count]) => ({ id: Number(id), count }));

function shopRow({ called, gives, first, daily, costs, yuan, ...row }: Offer, name: number): ShopRow {
  return {
    limit: 0,
    priority: row.id % 100,
    conditions: [],
    showConds: [],
    ...row,
    payId: yuan ? row.id : 0,
    cost: stacks(costs),
    rewards: stacks(gives),
    ...(called && { name }),
    ...(first && { firstRewards: stacks(first) }),
    ...(daily && { extraRewards: stacks(daily) }),
  };
}

/** The tables and names of all that somebody sells. */
export function sold(offers: readonly Offer[]) {
  const named = offers.map((offer, i) => ({ offer, name: NAME + 1 + i }));
  const pays = named.flatMap(({ offer: { id, yuan }, name }): PayRow[] =>
    yuan ? [{ id, name, priceR: yuan, priceD: yuan * CENTS_FOR_A_YUAN }] : [],
  );
  return {
    tables: {
      ShopConfig: Object.fromEntries(named.map(({ offer, name }) => [offer.id, shopRow(offer, name)])),
      PayConfig: Object.fromEntries(pays.map((row) => [row.id, row])),
    },
    texts: Object.fromEntries(named.flatMap(({ offer, name }) => (offer.called ? [[name, offer.called]] : []))),
  };
}
