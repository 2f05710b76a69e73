import type { FishOrder } from '../../src/modes/fishing/rules';
import type { Context } from '../core/Context';
import { pick } from '../core/pick';
import { countOf } from '../items/counts';
import { tablesOf } from './record';

const A_DAY = 5;
/** Id of the raft that allows orders with one more star, and the maximum number of stars without it. */
const [STAR_RAFT, STARS] = [6205, 5];

/** Creates an order that differs from the others. */
export function orderFor(context: Context, others: readonly FishOrder[]): FishOrder {
  const most = STARS + Number(countOf(context, STAR_RAFT) > 0);
  const free = Object.entries(tablesOf(context).FishOrderConfig ?? {}).filter(
    ([id, row]) => row && row.star <= most && !others.some((order) => order.id === Number(id)),
  );
  return { id: Number(pick(context.random, free)[0]), progress: 0, received: false };
}

/** Creates the different orders of a day. */
export function newOrders(context: Context): FishOrder[] {
  const orders: FishOrder[] = [];
  if (tablesOf(context).FishOrderConfig) while (orders.length < A_DAY) orders.push(orderFor(context, orders));
  return orders;
}
