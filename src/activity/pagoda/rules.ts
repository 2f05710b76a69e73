import { type Rows, records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type LayerRow, type PagodaRow, TICKET } from './rows';

const JADE = 1;

/** From the lowest layer up. */
export const layersOf = (tables: Tables, id: number): LayerRow[] =>
  records(tables.Activity23Config?.[id]).sort((a, b) => a.index - b.index);

/** What so many draws cost somebody who has so many tickets: jade stands for those that he lacks. */
export function costsOf(draws: number, { diamondCost = 0 }: PagodaRow, tickets: number): Stack[] {
  const used = diamondCost > 0 ? Math.min(draws, tickets) : draws;
  const costs = [
    { id: TICKET, count: used },
    { id: JADE, count: (draws - used) * diamondCost },
  ];
  return costs.filter(({ count }) => count > 0);
}

export interface Chance extends Stack {
  key: number;
  weight: number;
  /** In percent; 0 when the player has all there are. */
  chance: number;
  /** 0: without end. */
  limit: number;
  got: number;
}

/** What a layer brings, and how likely it is for somebody who has had so much of it. */
export function chancesOf(layer: LayerRow, limits: Rows<number> | undefined, got: Rows<number>): Chance[] {
  const all = Object.entries(layer.rewards).map(([key, reward]) => {
    const row = { ...reward!, key: Number(key), limit: limits?.[Number(key)] ?? 0, got: got[Number(key)] ?? 0 };
    return { ...row, weight: row.limit && row.got >= row.limit ? 0 : row.weight };
  });
  const total = all.reduce((sum, { weight }) => sum + weight, 0);
  return all.map((one) => ({ ...one, chance: total ? (one.weight / total) * 100 : 0 }));
}

/** Where the player stands after a draw. From the top everybody comes down. */
export function nextLayer(layer: number, top: number, { rises, falls }: PagodaRow, random: () => number): number {
  if (layer >= top) return 1;
  const roll = random() * 100;
  if (roll < rises) return layer + 1;
  return roll < rises + falls ? 1 : layer;
}
