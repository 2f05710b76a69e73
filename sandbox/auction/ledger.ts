import { Item } from '../../src/core/ids';
import type { Artifact } from '../../src/growth/artifacts/rules';
import { type Goods, Outcome, stonesOf, waits } from '../../src/guild/auction/rules';
import type { Player } from '../core/records';
import { type House, inStones, type Lot } from './house';

// For tests: everything that players and the house own together. Trading must not change the sum.

export interface Owners {
  house: House;
  lots: readonly Lot[];
  players: readonly Player[];
}

/** Total money in stones. */
export function moneyOf({ house, lots, players }: Owners): number {
  const bids = lots.reduce((sum, lot) => sum + (lot.bidderId === undefined ? 0 : inStones(lot, lot.price)), 0);
  const purses = players.map(({ items, auction }) => {
    const owed = auction.records.filter((record) => record.type === Outcome.Sold && waits(record));
    return items[Item.Jade] + stonesOf(items[Item.Token] + owed.reduce((sum, { price }) => sum + price, 0));
  });
  return purses.reduce((sum, one) => sum + one, bids + house.purse + house.till);
}

/** Properties of an artifact that must not change when it is sold. */
const markOf = ({ id, extraAttrs, forgeName }: Artifact): string => JSON.stringify([id, extraAttrs, forgeName]);

export const marksOf = (goods: readonly Goods[]): string[] =>
  goods.flatMap(({ detail }) => (detail?.artifact ? [markOf(detail.artifact)] : []));

/** Goods that players can collect. */
const waitingFor = (players: readonly Player[]): Goods[] =>
  players.flatMap(({ auction }) => auction.records).filter((one) => waits(one) && one.type !== Outcome.Sold);

export const artifactsOf = (players: readonly Player[]): string[] =>
  players.flatMap(({ artifacts }) => artifacts.artifacts.map(markOf));

/** All artifacts, including those on sale. */
export const artifactsIn = ({ lots, players }: Owners): string[] => [
  ...artifactsOf(players),
  ...marksOf([...lots, ...waitingFor(players)]),
];

/** Item → number that players own or can collect. */
export function thingsOf(players: readonly Player[], ids: readonly number[]): Record<number, number> {
  const sums: Record<number, number> = {};
  const count = (id: number, more = 0) => {
    sums[id] = (sums[id] ?? 0) + more;
  };
  for (const id of ids) for (const { items } of players) count(id, items[id]);
  for (const { item, detail } of waitingFor(players)) if (!detail) count(item.id, item.count);
  return sums;
}
