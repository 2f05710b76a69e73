import { GameModules } from '../../core/modules/GameModules';
import type { ShopRow, Stack } from '../rows';

/** Limits of a purchase. */
export interface Limits {
  /** Maximum number of purchases; 0 or less for no limit. */
  limit: number;
  bought: number;
  /** Maximum number per purchase. */
  cap: number;
}

const enough = ({ id, count }: Stack): boolean => !!GameModules.ItemModel?.checkItemEnough(id, count, false);

/** Price of the n-th purchase overall, starting with 1. */
export function priceOf({ cost, costAgain = [] }: ShopRow, n: number): readonly Stack[] {
  if (n === 1 || !costAgain.length) return cost;
  return costAgain[Math.min(n - 2, costAgain.length - 1)];
}

function affordableRising(row: ShopRow, { limit, bought, cap }: Limits): number {
  const total = new Map<number, number>();
  const add = (n: number) => {
    for (const { id, count } of priceOf(row, n)) total.set(id, (total.get(id) ?? 0) + count);
  };
  let count = 0;
  if (!bought) {
    add(1);
    count = 1;
  }
  while (count < cap && !(limit > 0 && count >= limit - bought)) {
    add(bought + count + 1);
    if (![...total].every(([id, sum]) => enough({ id, count: sum }))) break;
    count++;
  }
  return count;
}

/** Number that the player can afford. At least 1, so that the price is always shown. */
export function affordable(row: ShopRow, limits: Limits): number {
  const { limit, bought, cap } = limits;
  const owned = (id: number) => GameModules.ItemModel?.GetItemCount(id) ?? 0;
  let count = row.costAgain?.length
    ? affordableRising(row, limits)
    : Math.min(...row.cost.map(({ id, count }) => Math.floor(owned(id) / count)));
  if (limit > 0) count = Math.min(count, limit - bought);
  return count > 0 && Number.isFinite(count) ? Math.min(count, cap) : 1;
}

const FASHION_PIECE = 33;

/** Limits purchases of fashion pieces to the number still needed. */
export function checkMaxBuyCnt(shopId: number, cap: number): number {
  const row = GameModules.Config.ShopConfig?.[shopId];
  if (!row) return 0;
  for (const { id, count } of row.rewards) {
    const item = GameModules.Config.AssetsConfig?.[id];
    if (item?.type !== FASHION_PIECE || !item.param) continue;
    const needed =
      (GameModules.FashionModel?.getFashionPieceCount(item.param, id) ?? 0) -
      (GameModules.ItemModel?.GetItemCount(id) ?? 0);
    return needed > 0 ? Math.min(cap, Math.ceil(needed / count)) : 1;
  }
  return cap;
}
