import { type Rows, records, type Tables } from '../../core/config/rows';
import { Item } from '../../core/ids';
import type { Stack } from '../../ui/rows';
import { type LayerRow, type PagodaRow, TICKET } from './rows';

/** Sorted from the lowest layer up. */
export const layersOf = (tables: Tables, id: number): LayerRow[] =>
  records(tables.Activity23Config?.[id]).sort((a, b) => a.index - b.index);

/** Price of several draws. Missing tickets are replaced by jade. */
export function costsOf(draws: number, { diamondCost = 0 }: PagodaRow, tickets: number): Stack[] {
  const used = diamondCost > 0 ? Math.min(draws, tickets) : draws;
  const costs = [
    { id: TICKET, count: used },
    { id: Item.Jade, count: (draws - used) * diamondCost },
  ];
  return costs.filter(({ count }) => count > 0);
}

export interface Chance extends Stack {
  key: number;
  weight: number;
  /** In percent; 0 if the limit is reached. */
  chance: number;
  /** 0 for no limit. */
  limit: number;
  got: number;
}

/** Rewards of a layer with their current probabilities, considering those already received. */
export function chancesOf(layer: LayerRow, limits: Rows<number> | undefined, got: Rows<number>): Chance[] {
  const all = Object.entries(layer.rewards).map(([key, reward]) => {
    const row = { ...reward!, key: Number(key), limit: limits?.[Number(key)] ?? 0, got: got[Number(key)] ?? 0 };
    return { ...row, weight: row.limit > 0 && row.got >= row.limit ? 0 : row.weight };
  });
  const total = all.reduce((sum, { weight }) => sum + weight, 0);
  return all.map((one) => ({ ...one, chance: total ? (one.weight / total) * 100 : 0 }));
}

/** The player's layer after a draw. From the top he always falls to the lowest layer. */
export function nextLayer(
  layer: number,
  top: number,
  { rises = 0, falls = 0 }: PagodaRow,
  random: () => number,
): number {
  if (layer >= top) return 1;
  const roll = random() * 100;
  if (roll < rises) return layer + 1;
  return roll < rises + falls ? 1 : layer;
}
