import type { FishOrder } from '../../src/modes/fishing/rules';
import { mergeStacks } from '../../src/ui/rows';
import type { Context } from '../core/Context';
import { pick } from '../core/pick';
import { countOf, type Stack } from '../items/counts';
import { sendLetter } from '../mail';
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

/** Rewards of an order for which the player has delivered all fish. */
export function rewardsOf(context: Context, { id, progress }: FishOrder): readonly Stack[] | undefined {
  const row = tablesOf(context).FishOrderConfig?.[id];
  return row && progress >= row.count ? row.rewards : undefined;
}

/** Sends the unclaimed rewards of completed orders by mail. Call it before they are replaced. */
export function mailRewards(context: Context, orders: readonly FishOrder[]): void {
  const left = orders.flatMap((order) => (!order.received && rewardsOf(context, order)) || []);
  if (left.length)
    sendLetter(context, {
      title: '垂钓委托',
      text: '你交齐了委托的鱼却没有领取奖励，它们都在信中。',
      goods: mergeStacks(left),
    });
}

export function replaceOrders(context: Context): void {
  const { fishing } = context.player;
  mailRewards(context, fishing.orders);
  fishing.orders = newOrders(context);
}
