import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';
import { levelCost } from '../looks/suitCosts';
import { isLinkageSuit, variantRow } from '../looks/suits';

/** Price of a colour or level; empty if it is not for sale. */
export function suitCost(suitId: number, dyeing: number): Stack[] {
  if (isLinkageSuit(suitId) && dyeing > 0) {
    const consumes = variantRow(suitId, dyeing - 1)?.consumes ?? [];
    const prices = GameModules.Config.FashionBaseConfig?.generalLevelConsume ?? {};
    return levelCost(consumes, prices, (id) => GameModules.ItemModel.GetItemCount(id));
  }
  const { cost } = variantRow(suitId, dyeing) ?? {};
  return cost ? [cost] : [];
}
