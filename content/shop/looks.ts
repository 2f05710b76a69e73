import type { Offer } from './goods';

const JADE = 1;
const ONCE = 3;
/** They stand on no page: the wardrobe sells them. */
const WARDROBE = -9;

/** Looks that the player can buy in his wardrobe, and what they cost in jade. */
const prices: Record<number, number> = {
  10301: 180,
  10401: 120,
  10402: 120,
  10501: 260,
  11303: 80,
  11304: 80,
  11305: 80,
  20002: 150,
  40201: 480,
  40501: 480,
  41701: 360,
};

const idOf = (look: number): number => 9_000_000 + look;

/** The entry that sells a look, for the row of that look. */
export const soldAs = (look: number): { shopId?: number } => (prices[look] ? { shopId: idOf(look) } : {});

export const lookOffers: Offer[] = Object.entries(prices).map(([look, price]) => ({
  id: idOf(Number(look)),
  tab: WARDROBE,
  gives: { [look]: 1 },
  costs: { [JADE]: price },
  limit: 1,
  limitType: ONCE,
}));
