import type { Stack } from '../../ui/rows';
import type { ActivityBackOldData } from './data';
import { priceOf } from './rules';

/** Today's offer in the exchange shop. */
export interface Good {
  rewardId: number;
  reward: Stack;
  /** In jade. */
  price: number;
  /** In tenths of the price; 10 is the full price. */
  discount: number;
  limit: number;
  limitType: number;
  buyRecord: number;
  buy(rewardId: number): void;
}

export const leftOf = ({ limit, buyRecord }: Good): number => Math.max(0, limit - buyRecord);

/** Skips offers that no longer exist in the tables. */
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
