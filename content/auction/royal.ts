import type { RoyalRow } from '../../src/guild/auction/rules';
import { kinds } from '../artifacts/kinds';
import { CHARM, CHOICE, CLOUDY, ESSENCE, FINE, HAMMER, IRON, SAND, SOULFUL, SPLINTER } from '../artifacts/things';
import { Item } from '../kit';

/** Goods for stones, so that every player can bid. Their value is the price in other shops. */
const forStones = (
  [
    [IRON, 200, 100, 10],
    [CHARM, 10, 300, 10],
    [HAMMER, 10, 300, 10],
    [FINE, 3, 480, 10],
    [CLOUDY, 3, 480, 8],
    [SPLINTER, 20, 240, 6],
    [SAND, 10, 300, 6],
  ] as const
).map(([id, count, worth, weight]): RoyalRow => ({ item: { id, count }, worth, weight, payId: Item.Jade }));

const forTokens = (
  [
    [CHOICE, 1, 800, 5],
    [SOULFUL, 1, 2400, 2],
    [ESSENCE, 10, 1100, 5],
  ] as const
).map(([id, count, worth, weight]): RoyalRow => ({ item: { id, count }, worth, weight }));

/** Artifacts of the two best qualities, each as it was made. */
const artifacts = kinds
  .filter(({ quality, stars }) => quality >= 6 && !stars)
  .map(({ id, quality }): RoyalRow => ({ item: { id, count: 1 }, weight: quality === 6 ? 2 : 1 }));

/** The goods of the royal auction house. A part of them is sold each day. */
export const royalGoods: RoyalRow[] = [...forStones, ...forTokens, ...artifacts];
