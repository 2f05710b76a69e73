import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/neighbours';
import { isLinkageSuit, variantRow } from '../looks/suits';
import { looksTables } from '../looks/tables';

/** Pays for what is missing of the materials of a level. */
const GENERAL = 800;

/** What the next level of a suit costs: own materials first, and the general one for those that are missing. */
function levelCost(consumes: readonly Stack[]): Stack[] {
  const { ItemModel: items } = GameModules;
  const prices = looksTables().FashionBaseConfig?.generalLevelConsume ?? {};
  let general = 0;
  const own = consumes.flatMap(({ id, count }): Stack[] => {
    if (id === GENERAL) {
      general += count;
      return [];
    }
    const price = prices[id] ?? 0;
    if (price <= 0) return [{ id, count }];
    const used = Math.min(count, items.GetItemCount(id));
    general += (count - used) * price;
    return [{ id, count: used }];
  });
  const cost = [...own, { id: GENERAL, count: general }].filter(({ count }) => count > 0);
  return items.checkItemsEnough(cost, false) ? cost : [...consumes];
}

/** What a colour or level of a suit costs; nothing when it cannot be bought. */
export function suitCost(suitId: number, dyeing: number): Stack[] {
  if (isLinkageSuit(suitId) && dyeing > 0) return levelCost(variantRow(suitId, dyeing - 1)?.consumes ?? []);
  const { cost } = variantRow(suitId, dyeing) ?? {};
  return cost ? [cost] : [];
}
