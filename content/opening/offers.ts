import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { AFFINITY, COIN, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, type Offer, SCROLL, SILK } from '../shop/goods';

/** Each day has a gift, a pack for jade and one for money, in the order of what opens in a first week. */
const days: [
  gift: Offer['gives'],
  called: string,
  price: number,
  Offer['gives'],
  string,
  yuan: number,
  Offer['gives'],
][] = [
  [{ [KEY]: 30, [COIN]: 2000 }, '开箱行囊', 60, { [KEY]: 60 }, '初来乍到', 6, { [JADE]: 80, [KEY]: 100, [HASTE]: 10 }],
  [{ [FEATHER]: 5, [KEY]: 10 }, '羽翼行囊', 90, { [FEATHER]: 15 }, '振翅高飞', 6, { [JADE]: 80, [FEATHER_KING]: 5 }],
  [{ [AFFINITY]: 10 }, '灵宠行囊', 90, { [AFFINITY]: 25 }, '灵宠相伴', 12, { [JADE]: 160, [AFFINITY]: 60 }],
  [{ [HASTE]: 5, [COIN]: 3000 }, '疾行行囊', 80, { [HASTE]: 20 }, '一日千里', 12, { [JADE]: 160, [HASTE]: 50 }],
  [{ [DYE]: 3 }, '染坊行囊', 100, { [DYE]: 8 }, '锦绣年华', 18, { [JADE]: 240, [DYE]: 20, [SILK]: 2 }],
  [{ [SCROLL]: 1, [KEY]: 20 }, '书斋行囊', 120, { [SCROLL]: 3 }, '博览群书', 18, { [JADE]: 240, [SCROLL]: 8 }],
  [{ [SILK]: 1, [JADE]: 30 }, '云锦行囊', 160, { [SILK]: 2 }, '七日同贺', 30, { [JADE]: 450, [SILK]: 8, [KEY]: 200 }],
];

const PACKS = 3;
const FIRST = 11_005_001;
const numerals = [...'一二三四五六七'];

export const dayOffers: Offer[][] = days.map(([gift, forJade, price, goods, forMoney, yuan, more], i) =>
  (
    [
      { called: `第${numerals[i]}日贺礼`, gives: gift, limit: 1 },
      { called: forJade, gives: goods, costs: { [JADE]: price }, limit: 3 },
      { called: forMoney, gives: more, yuan, limit: 1, showMultiple: 480 + 40 * i },
    ] as const
  ).map((offer, at) => ({
    id: FIRST + PACKS * i + at,
    tab: ShopTab.Activities,
    limitType: LimitType.Event,
    ...offer,
  })),
);

export const offers = dayOffers.flat();
