import { type CostItem, CostType } from '../../ui/currency';
import type { Stack } from '../../ui/rows';

const ON_DARK = 0xfff4dc;

/** Shows the price of a draw; hidden if there is none. */
export function showCost(item: CostItem, cost: Stack | undefined): void {
  item.visible = !!cost;
  if (cost) item.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count, labelColor: ON_DARK };
}
