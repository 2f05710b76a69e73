/*
 * Answers requests about the fish album, ship logs, orders and the golden rod's income, and looks
 * up fish and logs that a player shares. The handlers work on `player.fishing`: they check the
 * request against the tables and the record, refuse by throwing, and only then change the record
 * and hand out items. What has been claimed is noted in the record itself, which is what blocks a
 * second claim.
 */
import { Share, System } from '../../src/core/ids';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { whole } from '../core/fields';
import { countOf, give, take } from '../items/counts';
import { mailRewards, orderFor, rewardsOf } from './orders';
import { tablesOf } from './record';

const MOST_ID = 1e6;
const [COIN, TICKET] = [68, 70];

const isOpen = ({ player }: Context, system: System): boolean => player.unlock.unlocked.includes(system);

/**
 * An index without an order is refused just like an order whose reward has been received.
 */
function orderAt({ player: { fishing } }: Context, index: unknown) {
  const order = fishing.orders[whole(index, 0, 100)];
  if (!order || order.received) throw new Refusal('这张委托已经完成');
  return order;
}

/** The points of a log at which rewards can be claimed. */
const stepsOf = (rewards: object | undefined): number[] => Object.keys(rewards ?? {}).map(Number);

export const bookRequests = {
  /** Activates a set of the fish album. */
  fishSet(context, fields) {
    const id = whole(fields.id, 1, MOST_ID);
    const { fetters, pics } = context.player.fishing;
    const row = tablesOf(context).FishFetterConfig?.[id];
    // An album entry counts whatever its weight, even 0, because only its presence is tested.
    if (!row || fetters.includes(id) || !row.fishes.every((fish) => pics[fish])) throw new Refusal('图鉴尚未集齐');
    fetters.push(id);
    if (row.rewards) give(context, row.rewards);
    return { rewards: row.rewards ?? [] };
  },
  shipLogUp(context, fields) {
    const id = whole(fields.id, 1, MOST_ID);
    const { shipLogs } = context.player.fishing;
    const row = tablesOf(context).FishShipLogRewardConfig?.[id];
    // A new log stays local until all checks have passed, so a refused request leaves no empty log
    // behind.
    const log = shipLogs[id] ?? { id, exp: 0, record: [], time: 0 };
    // The 0 covers a log without rewards, for which the maximum of nothing would be -Infinity.
    const most = Math.max(0, ...stepsOf(row?.rewards));
    // Only steps that still fit are bought and paid: with 47 of 50 points, a request for 10
    // becomes 3. A full log gives 0 and is refused below.
    const steps = Math.min(whole(fields.count, 1, 1000), most - log.exp);
    // `row` must be tested first, since the last condition reads its cost.
    if (!row || steps < 1 || !isOpen(context, System.ShipLog) || countOf(context, row.cost.id) < row.cost.count * steps)
      throw new Refusal({});
    take(context, [{ id: row.cost.id, count: row.cost.count * steps }]);
    log.exp += steps;
    // The steps were capped, so the points meet the maximum exactly. The time marks the log as
    // complete, and sharing depends on it.
    if (log.exp === most) log.time = context.now;
    shipLogs[id] = log;
    return { id, exp: log.exp, time: log.time };
  },
  /** Claims all rewards that the log's points have unlocked. */
  shipLogReward(context, fields) {
    const id = whole(fields.id, 1, MOST_ID);
    const log = context.player.fishing.shipLogs[id];
    const rewards = tablesOf(context).FishShipLogRewardConfig?.[id]?.rewards ?? {};
    // With rewards at 10, 20 and 30, a log of 25 points that has already claimed 10 yields only
    // 20.
    const due = stepsOf(rewards).filter((point) => log && point <= log.exp && !log.record.includes(point));
    if (!log || !due.length) throw new Refusal({});
    log.record.push(...due);
    const rewardInfo = give(
      context,
      due.flatMap((point) => rewards[point]),
    );
    return { id, record: log.record, rewardInfo };
  },
  fishOrderRefresh(context, fields) {
    const order = orderAt(context, fields.index);
    take(context, [{ id: TICKET, count: 1 }]);
    // Must come before the next line, which overwrites the order that these rewards belong to.
    mailRewards(context, [order]);
    // The order is changed in place, so it keeps its index in the list.
    Object.assign(order, orderFor(context, context.player.fishing.orders));
    return { id: order.id };
  },
  fishOrderReward(context, fields) {
    const order = orderAt(context, fields.index);
    const rewards = rewardsOf(context, order);
    if (!rewards) throw new Refusal('委托的鱼还没有交齐');
    order.received = true;
    return { rewardInfo: give(context, rewards) };
  },
  /** Claims the additional income of the golden rod. */
  fishPriceReward(context) {
    const { fishing } = context.player;
    const count = fishing.extraPrice[COIN] ?? 0;
    const [rod] = tablesOf(context).FishBaseConfig?.priceAttr ?? [0];
    // The rod earns during sales, but it must also be owned when the income is claimed.
    if (!count || !countOf(context, rod)) throw new Refusal('还没有可领取的收入');
    // `count` was read before, so clearing the income here loses nothing and prevents a second
    // payment.
    fishing.extraPrice = {};
    const rewards = [{ id: COIN, count }];
    give(context, rewards);
    return { rewards };
  },
} satisfies {
  [Name in
    | 'fishSet'
    | 'shipLogUp'
    | 'shipLogReward'
    | 'fishOrderRefresh'
    | 'fishOrderReward'
    | 'fishPriceReward']: RequestHandler<Name>;
};

/** Data of shared fish and logs, taken from the player's record instead of the message. */
export const fishShares = {
  // Only the uid comes from the message. Both placed fish and those still waiting after a cast can
  // be shared; an unknown uid gives undefined.
  [Share.Fish](context: Context, [uid]: readonly unknown[]) {
    const { slots, fishResult } = context.player.fishing;
    const all = [...Object.values(slots), ...fishResult.fishInfos];
    const fish = all.find((one) => one?.uid === uid);
    if (!fish) return undefined;
    const { id, multi, attrs, skills = [] } = fish;
    return { id, multi, attrs, skills };
  },
  [Share.ShipLog]({ player }: Context, [id]: readonly unknown[]) {
    const log = player.fishing.shipLogs[Number(id)];
    // The time is 0 until a log is complete, so an unfinished one cannot be shared.
    return log?.time ? { id: log.id, time: log.time } : undefined;
  },
};
