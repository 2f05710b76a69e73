import type { Stack } from '../../ui/rows';
import type { ActivityBackOldData } from './data';
import { priceOf } from './rules';

/** Something in the exchange shop that is on offer today. */
export interface Good {
  rewardId: number;
  reward: Stack;
  /** In jade. */
  price: number;
  /** In tenths; 10 is the whole price. */
  discount: number;
  limit: number;
  limitType: number;
  buyRecord: number;
  buy(rewardId: number): void;
}

export const leftOf = ({ limit, buyRecord }: Good): number => Math.max(0, limit - buyRecord);

/** What the tables do not know any more is not shown. */
export function goodsOf(data: ActivityBackOldData, buy: Good['buy'] = () => {}): Good[] {
  const { dailyItems, buyRecords } = data.extra;
  const rows = data.getShopConfig();
  return Object.values(dailyItems).flatMap(({ rewardId, discount }): Good[] => {
    const row = rows[rewardId];
    if (!row) return [];
    const { reward, cost, limit, limitType = limit } = row;
    const buyRecord = buyRecords[rewardId] ?? 0;
    return [{ rewardId, reward, price: priceOf(cost, discount), discount, limit, limitType, buyRecord, buy }];
  });
}
