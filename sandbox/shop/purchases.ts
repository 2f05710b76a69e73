import { type ShopRow, ShopTab } from '../../src/shop/shop/rows';
import { eventExtras, offerOf } from '../activity';
import { isCard } from '../cards';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Stack } from '../items/counts';
import { conditionsHold } from '../unlock';
import { periodOf } from './periods';

declare module '../core/records' {
  interface Player {
    /** By shop entry: number of purchases in its period, and time of the last one. */
    purchases: Record<number, { count: number; time: number }>;
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Why the player cannot use more of an item: he owns the only one, or everything is upgraded. Undefined if he can use it. */
    refuses?(context: Context, item: number): string | undefined;
  }
}

const FASHION = 10;
export const shopRow = ({ row }: Context, id: number): ShopRow | undefined => row('ShopConfig', id);

export function boughtOf(context: Context, id: number): number {
  const { player, now } = context;
  const bought = player.purchases[id];
  const type = shopRow(context, id)?.limitType;
  return bought && periodOf(type, bought.time) === periodOf(type, now) ? bought.count : 0;
}

/** Purchase counts for the client. */
export const counts = (context: Context): Record<number, number> =>
  Object.fromEntries(Object.keys(context.player.purchases).map((id) => [id, boughtOf(context, Number(id))]));

/** Why the player can use nothing in the entry; undefined if he can use a part of it, or if it is free. */
function uselessness(context: Context, row: ShopRow): string | undefined {
  const { rewards, extraRewards = [], firstRewards = [], cost, payId } = row;
  if (!payId && !cost.length) return undefined;
  const reasons = [...rewards, ...extraRewards, ...firstRewards].map(({ id }) => {
    const isLook = context.row('AssetsConfig', id)?.type === FASHION;
    if (isLook) return context.player.looks.owned.includes(id) ? '已经拥有' : undefined;
    for (const feature of context.server.features) {
      const reason = feature.refuses?.(context, id);
      if (reason) return reason;
    }
    return undefined;
  });
  return reasons.every(Boolean) ? reasons[0] : undefined;
}

/** Refuses purchases that are not allowed or exceed the limit. */
export function checkSale(context: Context, row: ShopRow, count: number): void {
  const follows = (row.preId ?? 0) > 0 && boughtOf(context, row.preId!) > 0;
  const isSold =
    (follows || conditionsHold(context, row.conditions ?? [])) && conditionsHold(context, row.showConds ?? []);
  if (!isSold || !row.tab) throw new Refusal('暂时无法购买');
  const left = row.limit > 0 ? row.limit - boughtOf(context, row.id) : Number.POSITIVE_INFINITY;
  // Limits of activity goods are reset at each run.
  const offered = row.tab === ShopTab.Activities ? offerOf(context, row.id) : left;
  if (offered === undefined) throw new Refusal('活动未开启');
  if (count > offered) throw new Refusal('已达购买上限');
  const reason = uselessness(context, row);
  if (reason) throw new Refusal(reason);
}

/** Whether the additional goods of an entry are a daily reward, which the player claims elsewhere. */
const isDaily = ({ tables }: Context, id: number): boolean => isCard(id) || id === tables.HorseRaceBaseConfig?.payId;

/** Counts a purchase and returns its contents. `at` is the time of the order. */
export function goodsOf(context: Context, row: ShopRow, count: number, at = context.now): Stack[] {
  const before = boughtOf(context, row.id);
  context.player.purchases[row.id] = { count: before + count, time: context.now };
  const price = row.payId ? (context.row('PayConfig', row.payId)?.priceR ?? 0) : 0;
  const purchase = { shopId: row.id, count, paid: price * count, at };
  for (const { bought } of context.server.features) bought?.(context, purchase);
  const { rewards, extraRewards = [], firstRewards = [], isDouble } = row;
  const added = row.tab === ShopTab.Activities ? eventExtras(context, row.id) : [];
  const usual = [...rewards, ...added, ...(isDaily(context, row.id) ? [] : extraRewards)].map((one) => ({
    id: one.id,
    count: one.count * count,
  }));
  return before === 0 ? [...usual, ...firstRewards, ...(isDouble ? rewards : [])] : usual;
}
