import { ShopTab } from '../../src/shop/shop/rows';
import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit/words';
import type { Offer } from './goods';

/** The shop pages in the order of their tabs. */
const pages: [tab: ShopTab, says: string][] = [
  [ShopTab.Diamonds, '商城·灵玉'],
  [ShopTab.Goods, '商城·充值'],
  [ShopTab.Limited, '商城·限购'],
  [ShopTab.Special, '商城·特惠'],
  [ShopTab.Exchange, '商城·兑换'],
];
const [FIRST_WAY, SHOP, SHOP_WINDOW] = [1301, 108, 13];

const itemsOf = ({ gives }: Offer): number[] =>
  Array.isArray(gives) ? gives.map(([id]) => id) : Object.keys(gives).map(Number);

/** All items that a shop sells. */
export const soldIn = (tab: number, offers: readonly Offer[]): ReadonlySet<number> =>
  new Set(offers.filter((offer) => offer.tab === tab).flatMap(itemsOf));

/** Adds to each item the shop pages where it can be bought, after its own sources. Items with an empty list of sources are skipped. */
export function addShopWays(rows: Record<string, unknown>, offers: readonly Offer[]): void {
  const items = rows as Record<number, Partial<AssetsRow>>;
  for (const [i, [tab]] of pages.entries())
    for (const id of soldIn(tab, offers)) {
      const ways = items[id]?.itemWay;
      if (!items[id] || ways?.length === 0 || ways?.includes(FIRST_WAY + i)) continue;
      items[id] = { ...items[id], itemWay: [...(ways ?? []), FIRST_WAY + i] };
    }
}

export const wayRows = Object.fromEntries(
  pages.map(([, says], i) => [FIRST_WAY + i, { name: words(says), systemId: SHOP, sceneId: SHOP_WINDOW, value: i }]),
);
