/*
 * Lists the offers of the kite festival, some free and some for jade or yuan, and gives each an id
 * and the activities tab.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';

/** The currencies of the shops at the different heights. */
export const [THREAD, FOIL] = [5171, 5172];

const { Daily, Event } = LimitType;

/**
 * Ids follow the position: the first row gets 11026001, the fifth 11026005. A row added in the
 * middle shifts the ids of all rows after it. The row is spread last, so an id or tab of its own
 * would win.
 */
export const offers: Offer[] = (
  [
    { called: '借一缕风', gives: { [THREAD]: 5, [Item.BoxKey]: 10 }, limit: 1, limitType: Daily },
    { called: '线轴', gives: { [THREAD]: 20 }, costs: { [Item.Jade]: 60 }, limit: 2, limitType: Daily },
    {
      called: '扎鸢匠心',
      gives: { [THREAD]: 40, [Item.Jade]: 60 },
      yuan: 6,
      ...RIBBON,
      limit: 3,
      limitType: Event,
    },
    {
      called: '沙燕行囊',
      gives: { [THREAD]: 100, [FOIL]: 2, [Item.Jade]: 180, [Item.Haste]: 20 },
      yuan: 18,
      ...RIBBON,
      limit: 2,
      limitType: Event,
    },
    {
      called: '青云直上',
      gives: { [FOIL]: 6, [Item.Jade]: 680, [Item.KingFeather]: 10, [Item.Silk]: 6 },
      yuan: 68,
      ...RIBBON,
      limit: 1,
      limitType: Event,
    },
  ] as const
).map((row, i) => ({ id: 11_026_001 + i, tab: ShopTab.Activities, ...row }));
