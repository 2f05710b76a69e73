import { ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from './goods';

const ONCE = 3;

/** The prices in jade of wardrobe items, wings and companions. */
const prices: Record<number, number> = {
  10301: 180,
  10401: 120,
  10402: 120,
  10501: 260,
  10502: 320,
  11301: 80,
  11302: 80,
  11303: 80,
  11304: 80,
  11305: 80,
  11308: 80,
  11309: 80,
  11311: 80,
  11312: 80,
  21002: 420,
  21003: 420,
  24002: 180,
  24003: 320,
  24004: 320,
  24005: 580,
  40201: 480,
  40501: 480,
  41701: 360,
};

const idOf = (look: number): number => 9_000_000 + look;

/** The shop entry that sells a look; 0 if there is none. */
export const entryOf = (look: number): number => (prices[look] ? idOf(look) : 0);

export const soldAs = (look: number): { shopId?: number } => (prices[look] ? { shopId: idOf(look) } : {});

export const lookOffers: Offer[] = Object.entries(prices).map(([look, price]) => ({
  id: idOf(Number(look)),
  tab: ShopTab.Elsewhere,
  gives: { [look]: 1 },
  costs: { [Item.Jade]: price },
  limit: 1,
  limitType: ONCE,
}));
