/*
 * Turns an item stack into cost data of the kind `CostType.Prop`.
 */
import { type CostItemData, CostType } from '../../ui/currency/CostItem';
import type { Stack } from '../../ui/rows';

export const priceOf = ({ id, count }: Stack): CostItemData => ({
  costType: CostType.Prop,
  costId: id,
  costCount: count,
});
