import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { JADE, type Offer } from '../shop/goods';

export const HAMMER = 157;
const [FRUIT, DEW, RARE_EGG] = [36, 37, 26];
const { Daily, Event } = LimitType;
const tab = ShopTab.Activities;

/** Hammers in packs. */
export const offers: Offer[] = [
  { id: 11_038_001, tab, called: '林间木槌', gives: { [HAMMER]: 1 }, limit: 1, limitType: Daily },
  {
    id: 11_038_002,
    tab,
    called: '一把木槌',
    gives: { [HAMMER]: 3 },
    costs: { [JADE]: 160 },
    limit: 3,
    limitType: Daily,
  },
  ...(
    [
      ['雏鸟小礼', 6, { [HAMMER]: 6, [JADE]: 60 }, 3],
      ['百灵礼匣', 30, { [HAMMER]: 32, [JADE]: 300, [FRUIT]: 300 }, 3],
      ['灵木宝箱', 98, { [HAMMER]: 110, [JADE]: 980, [DEW]: 40, [RARE_EGG]: 5 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_038_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];
