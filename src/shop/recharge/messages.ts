import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { CardRecord } from './RechargeRecords';
import type { DeliveredOrder } from './reports';

/** Goods that were paid for. */
export interface Delivery {
  payid: number;
  totalrecharge: number;
  rewardInfo?: RewardInfo;
  /** Missing for what was paid with tokens or given. */
  orderInfo?: DeliveredOrder;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    buyWithTokens(fields: { id: number; count?: number }): { rewardInfo?: RewardInfo };
    /** Only the local server takes this for a payment. */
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
    /** What was paid for; nothing when it is a card that has changed. */
    Recharge_Info_Update: [id?: number];
  }
}
