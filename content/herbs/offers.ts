import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

const { Daily, Event } = LimitType;

/** The contents of these packs are in the event's table, together with their points. */
export const offers: Offer[] = (
  [
    ['山野尝鲜', 0, 1, Daily],
    ['采药小篓', 6, 3, Event],
    ['药农背篓', 18, 3, Event],
    ['丹师药囊', 30, 3, Event],
    ['百草药箱', 68, 2, Event],
  ] as const
).map(([called, yuan, limit, limitType], i) => ({
  id: 11_035_001 + i,
  tab: ShopTab.Activities,
  called,
  gives: {},
  ...(yuan && { yuan }),
  limit,
  limitType,
}));
