import { RodAttr, rodShare } from '../../src/modes/fishing/gear/growth';
import { FishDealType } from '../../src/modes/fishing/model/FishConst';
import { type Fish, FULL, isRelic, ordersFor } from '../../src/modes/fishing/rules';
import { begunRuns, isOpen } from '../activity/runs';
import { roundByChance } from '../chance';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { fieldsOf, ids, whole } from '../core/fields';
import { countOf, give, type Stack } from '../items/counts';
import { tablesOf } from './record';

const COIN = 68;
/** Ranking type of the fishing contest in `Activity6Config`. */
const CONTEST = 6;
const PRICES: Record<number, number> = { 2: 3, 3: 6, 4: 12, 6: 30, 7: 90, 9: 400 };
const RELICS_BRING = 3;

interface Deal {
  /** Fish that were replaced by others. */
  returned: Fish[];
  /** Orders that were fulfilled with fish. */
  orders: number[];
  income: number;
}

/** Use of a fish, such as selling it. Returns false if it is not possible. */
type Way = (context: Context, fish: Fish, deal: Deal) => boolean;

function known(context: Context, { id }: Fish) {
  const { type = 1, quality = 1 } = tablesOf(context).FishConfig?.[id] ?? {};
  return { id, type, quality };
}

/** Price factor while a fishing contest runs. */
function contestBonus(context: Context): number {
  const isContest = begunRuns(context).some(
    (run) => isOpen(run) && context.row('Activity6Config', run.row.id)?.type === CONTEST,
  );
  return isContest ? 1 + (tablesOf(context).FishBaseConfig?.actUp ?? 0) / FULL : 1;
}

function priceOf(context: Context, fish: Fish): number {
  const { type, quality } = known(context, fish);
  const trade = 1 + rodShare(tablesOf(context), context.player.fishing, RodAttr.Trade);
  const price = (PRICES[quality] ?? 1) * (isRelic(type) ? RELICS_BRING : 1);
  return Math.max(1, roundByChance(context.random, (price * trade * contestBonus(context) * fish.multi) / FULL));
}

/** The golden rod earns an additional amount with each sale, which must be claimed. */
function earnMore(context: Context, price: number): void {
  const { priceAttr: [rod, more] = [0, 0] } = tablesOf(context).FishBaseConfig ?? {};
  if (!countOf(context, rod)) return;
  const { extraPrice } = context.player.fishing;
  extraPrice[COIN] = (extraPrice[COIN] ?? 0) + roundByChance(context.random, (price * more) / FULL);
}

const WAYS: Record<FishDealType, Way> = {
  [FishDealType.putIn](context, fish, { returned }) {
    const { slots } = context.player.fishing;
    const { type } = known(context, fish);
    const former = slots[type];
    if (isRelic(type) || former?.lock) return false;
    slots[type] = fish;
    if (former) returned.push(former);
    return true;
  },
  [FishDealType.submit](context, fish, deal) {
    const { orders } = context.player.fishing;
    const fitting = ordersFor(tablesOf(context), known(context, fish), orders);
    for (const index of fitting) orders[index].progress++;
    deal.orders.push(...fitting);
    return fitting.length > 0;
  },
  [FishDealType.shell](context, fish, deal) {
    const price = priceOf(context, fish);
    deal.income += price;
    earnMore(context, price);
    return true;
  },
};

/** Keeps, delivers or sells caught fish. Fish for which this is not possible remain. */
export const deal: RequestHandler<'fishDeal'> = (context, fields) => {
  const { fishing } = context.player;
  const { fishInfos: waiting } = fishing.fishResult;
  const wanted = fieldsOf(fields.dealMap);
  const done: Deal = { returned: [], orders: [], income: 0 };
  const fails: number[] = [];
  for (const type of [FishDealType.putIn, FishDealType.submit, FishDealType.shell])
    for (const uid of ids(wanted[type] ?? [], 100)) {
      const at = waiting.findIndex((fish) => fish.uid === uid);
      if (at < 0) throw new Refusal({ result: 1 });
      const fish = waiting[at];
      const before = done.returned.length;
      if (!WAYS[type](context, fish, done)) {
        fails.push(uid);
        continue;
      }
      // The replaced fish takes the position of the new one.
      waiting.splice(at, 1, ...done.returned.slice(before));
      const best = fishing.pics[fish.id]?.multi ?? 0;
      fishing.pics[fish.id] = { id: fish.id, multi: Math.max(best, fish.multi) };
    }
  const rewards: Stack[] = done.income ? [{ id: COIN, count: done.income }] : [];
  if (rewards.length) give(context, rewards);
  const extraPrice = { ...fishing.extraPrice } as Record<number, number>;
  return { result: 0, fails, fishInfos: done.returned, orders: done.orders, rewards, extraPrice };
};

/** Locks a fish, so that it is not replaced. */
export const lock: RequestHandler<'fishLock'> = ({ player }, fields) => {
  const fish = player.fishing.slots[whole(fields.type, 1, 1000)];
  if (!fish) throw new Refusal('这里还没有鱼');
  fish.lock = Number(fields.lock === 1);
  return {};
};
