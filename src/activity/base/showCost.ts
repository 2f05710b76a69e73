import { type CostItem, CostType } from '../../ui/currency';
import type { Stack } from '../../ui/rows';

/** Readable on any picture, also in the warning colour. */
const ON_PICTURE = { labelColor: 0xfff4dc, labelStroke: 2, labelStokeColor: 0x2f2a24 };

/** Shows the price of a draw; hidden if there is none. */
export function showCost(item: CostItem, cost: Stack | undefined): void {
  item.visible = !!cost;
  if (cost) item.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count, ...ON_PICTURE };
}
