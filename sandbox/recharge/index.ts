import { Item } from '../../src/core/ids';
import { refusalFor } from '../../src/shop/recharge/limits';
import type { DeliveredOrder } from '../../src/shop/recharge/reports';
import { ShopType } from '../../src/shop/shop/rows';
import { params } from '../account/params';
import { isSaleOver } from '../activity';
import { activateCard, isCard } from '../cards';
import type { Context } from '../core/Context';
import { DAY } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, real, text, whole } from '../core/fields';
import { ageOf } from '../core/minors';
import type { Account } from '../core/records';
import type { Server } from '../core/Server';
import { give, type Reward, take } from '../items/counts';
import { sendLetter } from '../mail/letters';
import { isOffered } from '../shop';
import { checkSale, counts, goodsOf, shopRow } from '../shop/purchases';

interface Order {
  rechargeId: number;
  count: number;
  /** Time of the order in ms. */
  at?: number;
}

declare module '../core/records' {
  interface Player {
    /** Amounts paid in yuan: in total, and in the month named by `month`. */
    paid: { total: number; month: string; inMonth: number };
    /** Tokens that the operator gives back. */
    rebate?: number;
    /** Unpaid orders by number. */
    orders: Record<string, Order>;
    /** Delivered orders: number → time in ms. Kept as long as unpaid orders. */
    deliveredOrders?: Record<string, number>;
  }
}

const MOST_ID = 2 ** 31;
const MOST_AT_ONCE = 99;
/** Unpaid orders are kept for three days. Later payments are not recognized. */
const [MOST_ORDERS, ORDER_LIFE] = [100, 3 * DAY];

const monthOf = (now: number): string => new Date(now + 8 * 3_600_000).toISOString().slice(0, 7);

/** Total payments of an account over all its players. */
export function paidBy(server: Server, { id }: Account): { total: number; inMonth: number } {
  const month = monthOf(server.now());
  const paid = [...server.players.values()].filter(({ account }) => account === id).map((player) => player.paid);
  return {
    total: paid.reduce((sum, { total }) => sum + total, 0),
    inMonth: paid.reduce((sum, one) => sum + (one.month === month ? one.inMonth : 0), 0),
  };
}

function priceOf(context: Context, { rechargeId, count }: Order): number {
  const row = context.row('PayConfig', rechargeId);
  if (!row) throw new Refusal('没有这个商品');
  return row.priceR * count;
}

/** Refuses entries that are not for sale for this player. */
function checkGoods(context: Context, order: Order): void {
  const row = shopRow(context, order.rechargeId);
  if (!row || row.payId !== order.rechargeId) throw new Refusal('没有这个商品');
  if (!isOffered(context, row)) throw new Refusal('礼包已过期');
  checkSale(context, row, order.count);
}

/** Also refuses purchases above the limit for minors. */
function checkOrder(context: Context, order: Order): void {
  const { server, player, now } = context;
  checkGoods(context, order);
  const account = server.accounts.get(player.account)!;
  const refusal =
    account.born && refusalFor(ageOf(account, now), paidBy(server, account).inMonth, priceOf(context, order));
  if (refusal) throw new Refusal(refusal);
}

/** Also refuses entries of events that have ended. Payments that began before the end are still delivered. */
function checkNewOrder(context: Context, order: Order): void {
  if (isSaleOver(context, order.rechargeId)) throw new Refusal('活动已结束');
  checkOrder(context, order);
}

function goods(context: Context, { rechargeId, count, at }: Order): Reward {
  const waited = isCard(rechargeId) ? activateCard(context, rechargeId, count) : [];
  return give(context, [...goodsOf(context, shopRow(context, rechargeId)!, count, at), ...waited]);
}

/** Whether the goods are still available. Several orders for one offer can be open, and the offer can end before they are paid. */
function isDeliverable(context: Context, order: Order): boolean {
  try {
    checkGoods(context, order);
    return true;
  } catch (error) {
    if (error instanceof Refusal) return false;
    throw error;
  }
}

/** Gives tokens of the same value for goods that are no longer available. */
function refund(context: Context, order: Order): Reward {
  const goods = [{ id: Item.Token, count: priceOf(context, order) }];
  sendLetter(context, { title: '订单退款', text: '您购买的商品已无法发放，已退还等值代币。', goods, isTaken: true });
  return give(context, goods);
}

/** Delivers a paid order. */
function deliver(context: Context, order: Order, orderInfo?: DeliveredOrder): void {
  const { player, now, push } = context;
  const price = priceOf(context, order);
  const month = monthOf(now);
  const before = player.paid.month === month ? player.paid.inMonth : 0;
  player.paid = { total: player.paid.total + price, month, inMonth: before + price };
  const isRefunded = !isDeliverable(context, order);
  const rewardInfo = isRefunded ? refund(context, order) : goods(context, order);
  push('recharged', { payid: order.rechargeId, totalrecharge: player.paid.total, rewardInfo, orderInfo });
  // The client counts only one purchase for each delivery.
  if (order.count > 1 || isRefunded) push('buyCounts', { records: counts(context) });
}

/** Delivers the goods of an order whose payment the host has confirmed. A test costs no money. */
export function deliverOrder(context: Context, number: string, isTest = false): void {
  const { player, now } = context;
  const order = Object.hasOwn(player.orders, number) ? player.orders[number] : undefined;
  if (!order) throw new Refusal('没有这个订单');
  delete player.orders[number];
  const recent = Object.entries(player.deliveredOrders ?? {}).filter(([, at]) => at > now - ORDER_LIFE);
  player.deliveredOrders = { ...Object.fromEntries(recent), [number]: now };
  deliver(context, order, {
    orderNum: number,
    centerOrderNum: number,
    propId: order.rechargeId,
    propName: '',
    payType: 0,
    moneyType: 'CNY',
    payAmount: priceOf(context, order),
    successTime: now,
    sandBox: isTest,
  });
}

/** Payments. On the local server all orders are tests without money, but with the real checks. */
export const recharge: Feature = {
  prepare(player) {
    player.paid ??= { total: 0, month: '', inMonth: 0 };
    player.orders ??= {};
  },
  record: ({ player }) => ({
    rechargeInfo: { totalrecharge: player.paid.total, deliveredOrders: Object.keys(player.deliveredOrders ?? {}) },
  }),
  measures: { 11: ({ player }) => player.paid.total },
  openGm: {
    rechargeself(context, id, count = '1') {
      const { server, player } = context;
      if (!params.testPay && !server.accounts.get(player.account)?.isGM) throw new Refusal('没有权限');
      const order = { rechargeId: whole(Number(id), 1, MOST_ID), count: whole(Number(count), 1, MOST_AT_ONCE) };
      checkOrder(context, order);
      deliver(context, order);
    },
  },
  http: {
    chargeOrder({ server, account }, fields) {
      const orderInfo = fieldsOf(fields.orderInfo);
      const player = server.players.get(text(orderInfo.userRoleId, 24));
      if (player?.account !== account.id) throw new Refusal('参数错误');
      const number = `T${server.now()}${Math.floor(server.random() * 1e6)}`;
      server.step(player.id, (context) => {
        const rechargeId = whole(orderInfo.rechargeId, 1, MOST_ID);
        const unit = priceOf(context, { rechargeId, count: 1 });
        // A multiple of a price such as 0.1 is not exact.
        const count = whole(Number((real(orderInfo.priceR, 0, MOST_ID) / unit).toFixed(6)), 1, MOST_AT_ONCE);
        const order = { rechargeId, count, at: context.now };
        checkNewOrder(context, order);
        const open = Object.entries(context.player.orders).filter(([, { at = 0 }]) => at > context.now - ORDER_LIFE);
        if (open.length >= MOST_ORDERS) throw new Refusal('未支付的订单太多，请稍后再试');
        context.player.orders = { ...Object.fromEntries(open), [number]: order };
      });
      return { platformOrderNo: number, centerOrderId: number, extra: {} };
    },
    chargeError: () => ({}),
    receipt: () => ({}),
  },
  gm: {
    /** GM command: `rebate 100` reserves tokens, which the player receives at his next login. */
    rebate({ player }, count) {
      player.rebate = whole(Number(count), 1, MOST_ID);
    },
  },
  requests: {
    activityRebate(context) {
      const { player } = context;
      const count = player.rebate ?? 0;
      if (!count) throw new Refusal('暂时无法领取');
      delete player.rebate;
      return { result: 0, rewardInfo: give(context, [{ id: Item.Token, count }]) };
    },
    deliverTestOrder(context, { orderid }) {
      deliverOrder(context, text(orderid, 40), true);
      return {};
    },
    buyWithTokens(context, { id }) {
      const order = { rechargeId: whole(id, 1, MOST_ID), count: 1 };
      checkNewOrder(context, order);
      if (shopRow(context, order.rechargeId)?.type === ShopType.TokenPack) throw new Refusal('暂时无法购买');
      take(context, [{ id: Item.Token, count: priceOf(context, order) }]);
      return { rewardInfo: goods(context, order) };
    },
  },
};
