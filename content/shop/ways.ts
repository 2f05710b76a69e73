import { ShopTab } from '../../src/shop/shop/rows';
import { offers } from './goods';

/** The pages of the shop in the order of their tabs. */
const pages: [tab: ShopTab, says: string][] = [
  [ShopTab.Diamonds, '商城·灵玉'],
  [ShopTab.Goods, '商城·充值'],
  [ShopTab.Limited, '商城·限购'],
  [ShopTab.Special, '商城·特惠'],
  [ShopTab.Exchange, '商城·兑换'],
];
const [FIRST_WAY, NAME, SHOP, SHOP_WINDOW] = [1301, 95_000_921, 108, 13];

const sells = (tab: ShopTab, item: number): boolean =>
  offers.some(({ gives, ...offer }) => {
    const items = Array.isArray(gives) ? gives.map(([id]) => id) : Object.keys(gives).map(Number);
    return offer.tab === tab && items.includes(item);
  });

/** Where in the shop an item can be had, for the row of that item. */
export function soldIn(item: number): { itemWay?: number[] } {
  const itemWay = pages.flatMap(([tab], i) => (sells(tab, item) ? [FIRST_WAY + i] : []));
  return itemWay.length ? { itemWay } : {};
}

export const wayRows = Object.fromEntries(
  pages.map((_, i) => [FIRST_WAY + i, { name: NAME + i, systemId: SHOP, sceneId: SHOP_WINDOW, value: i }]),
);
export const wayTexts: Record<number, string> = Object.fromEntries(pages.map(([, says], i) => [NAME + i, says]));
