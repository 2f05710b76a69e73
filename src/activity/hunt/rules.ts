import type { Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { HuntRow, PoolItem } from './rows';

const [SLOTS, ITEMS] = [100, 1000];

/** Content of a position on the board. */
export interface BoxData {
  id: number;
  index: number;
  poolIndex: number;
  itemIndex: number;
  item?: PoolItem;
}

/** Encodes a shell's pool and item as one number. */
export const entryOf = (pool: number, item: number): number => pool * ITEMS + item;
export const boxId = (entry: number, slot: number): number => entry * SLOTS + slot;

export const itemAt = ({ rewardShow }: HuntRow, entry: number): PoolItem | undefined =>
  rewardShow[Math.floor(entry / ITEMS)]?.[entry % ITEMS];

export function boxOf(row: HuntRow, id: number): BoxData {
  const entry = Math.floor(id / SLOTS);
  const poolIndex = Math.floor(entry / ITEMS);
  return { id, index: id % SLOTS, poolIndex, itemIndex: entry % ITEMS, item: itemAt(row, entry) };
}

/** Price of a new board; undefined if it is free. The last price applies to all further changes. */
export function refreshCost({ refreshCost: costs }: HuntRow, times: number): Stack | undefined {
  const at = Math.min(costs.length - 1, times);
  return at > 0 ? (costs[at] ?? undefined) : undefined;
}

export interface HuntPool {
  pool: number;
  weight: number;
  name: number;
  /** Number of shells on the board. */
  count: number;
  things: PoolItem[];
}

export const poolsOf = ({ rewardShow, rewardRateShow, name, rewardPool }: HuntRow): HuntPool[] =>
  Object.entries(rewardShow).map(([key, things = []]) => {
    const pool = Number(key);
    return { pool, weight: rewardRateShow[pool] ?? 0, name: name[pool] ?? 0, count: rewardPool[pool] ?? 0, things };
  });

/** Probability of double rewards in 1/10000. */
export const doubleRate = ({ Activity41DoubleConfig: rates }: Tables, tier: number): number => rates?.[tier]?.rate ?? 0;

export const tiersOf = ({ Activity41DoubleConfig: rates }: Tables): [tier: number, rate: number][] =>
  Object.entries(rates ?? {}).map(([tier, row]) => [Number(tier), row?.rate ?? 0]);
