import { registry } from '../../core/modules/registry';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { adSdk } from '../../net/account/adSdk';
import type { OrderRequest } from './order';

/** Data of a delivered order. */
export interface DeliveredOrder {
  orderNum: string;
  centerOrderNum: string;
  propId: number;
  propName: string;
  payType: number;
  moneyType: string;
  payAmount: number;
  successTime: number;
  sandBox?: boolean;
}

const amountOf = ({ moneyType, priceD, priceR }: OrderRequest): number => (moneyType === 'USD' ? priceD : priceR);

const startFields = (order: OrderRequest, number: string, payType: number) => ({
  cpOrderNo: number,
  productId: order.rechargeId,
  productName: order.subject,
  payType,
  moneyType: order.moneyType,
  amount: amountOf(order),
});

type AdFields = [number: string, time: number, id: string, name: string, kind: number, a: 1, b: 1, cents: number];
const adFields = (order: OrderRequest, number: string): AdFields => {
  const { rechargeId, subject, infullType, priceR } = order;
  return [number, Date.now(), String(rechargeId), subject, infullType, 1, 1, priceR * 100];
};

export function reportStart(order: OrderRequest, number: string, way: number): void {
  platform.ssReport('order_create', () => ({
    order_id: number,
    order_amount: order.priceD,
    order_name: order.subject,
    gift_id: String(order.rechargeId),
  }));
  platform.onGameEvent(RuntimeUtil.EVENT_PAY_START, startFields(order, number, way));
  adSdk()?.payRequest?.(...adFields(order, number));
}

export function reportFailure(order: OrderRequest, number: string, tellHost = true): void {
  if (tellHost) platform.onGameEvent(RuntimeUtil.EVENT_PAY_FAILED, startFields(order, number, order.infullType));
  adSdk()?.payCancel?.(...adFields(order, number));
}

export function reportSuccess(order: DeliveredOrder): void {
  const { orderNum, propId, propName, payType, moneyType, payAmount, successTime } = order;
  platform.onGameEvent(RuntimeUtil.EVENT_PAY, {
    cpOrderNo: orderNum,
    productId: propId,
    productName: propName,
    payType,
    moneyType,
    amount: payAmount,
    successTime,
    name: propName,
    id: propId,
    price: payAmount,
    orderID: orderNum,
    baseInfo: { goodsId: propId, subject: propName },
  });
  adSdk()?.paySuccess?.(orderNum, successTime, String(propId), propName, payType, 1, 1, payAmount * 100);
  registry.get('TTMini2AppRecord')?.reportInNative('#activePay');
}
