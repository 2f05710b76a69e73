import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { CardRecord } from './RechargeRecords';
import type { DeliveredOrder } from './reports';

/** Delivered goods. */
export interface Delivery {
  payid: number;
  /** Unchanged if missing. */
  totalrecharge?: number;
  rewardInfo?: RewardInfo;
  /** Missing for token payments and gifts. */
  orderInfo?: DeliveredOrder;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Buys one piece. */
    buyWithTokens(fields: { id: number }): { rewardInfo?: RewardInfo };
    /** Simulates a payment. Accepted only by the local server. */
    deliverTestOrder(fields: { orderid: string }): object;
  }
  interface Pushes {
    recharged: Delivery;
    privilegeCards: { cards: Record<number, CardRecord> };
    privilegeItems: Record<number, unknown>;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Payment id; undefined if a card has changed. */
    Recharge_Info_Update: [id?: number];
  }
}
