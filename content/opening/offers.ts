/*
 * Defines what the celebration gives and sells on each of seven days. A row of days becomes three
 * offers, and dayOffers keeps them grouped by day so that the event tables can add the day number.
 * The flat list holds the same offer objects for places where the day does not matter.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';

/** For each day: a gift, a pack for jade and a pack for money, in the order in which features open in the first week. */
const days: [
  gift: Offer['gives'],
  called: string,
  price: number,
  Offer['gives'],
  string,
  yuan: number,
  Offer['gives'],
][] = [
  [
    { [Item.BoxKey]: 30, [Item.Gold]: 2000 },
    '开箱行囊',
    60,
    { [Item.BoxKey]: 60 },
    '初来乍到',
    6,
    { [Item.Jade]: 80, [Item.BoxKey]: 100, [Item.Haste]: 10 },
  ],
  [
    { [Item.Feather]: 5, [Item.BoxKey]: 10 },
    '羽翼行囊',
    90,
    { [Item.Feather]: 15 },
    '振翅高飞',
    6,
    { [Item.Jade]: 80, [Item.KingFeather]: 5 },
  ],
  [
    { [Item.Affinity]: 10 },
    '仙缘行囊',
    90,
    { [Item.Affinity]: 25 },
    '仙缘相伴',
    12,
    { [Item.Jade]: 160, [Item.Affinity]: 60 },
  ],
  [
    { [Item.Haste]: 5, [Item.Gold]: 3000 },
    '疾行行囊',
    80,
    { [Item.Haste]: 20 },
    '一日千里',
    12,
    { [Item.Jade]: 160, [Item.Haste]: 50 },
  ],
  [
    { [Item.Dye]: 3 },
    '染坊行囊',
    100,
    { [Item.Dye]: 8 },
    '锦绣年华',
    18,
    { [Item.Jade]: 240, [Item.Dye]: 20, [Item.Silk]: 2 },
  ],
  [
    { [Item.WingScroll]: 1, [Item.BoxKey]: 20 },
    '书斋行囊',
    120,
    { [Item.WingScroll]: 3 },
    '博览群书',
    18,
    { [Item.Jade]: 240, [Item.WingScroll]: 8 },
  ],
  [
    { [Item.Silk]: 1, [Item.Jade]: 30 },
    '云锦行囊',
    160,
    { [Item.Silk]: 2 },
    '七日同贺',
    30,
    { [Item.Jade]: 450, [Item.Silk]: 8, [Item.BoxKey]: 200 },
  ],
];

/**
 * This must equal the number of offers built for a day, or the ids of neighboring days would
 * overlap or leave gaps.
 */
const PACKS = 3;
/**
 * Ids count on from here: the second offer of day 2 is 11005001 + 3 * 1 + 1 = 11005005, and the
 * last one of day 7 is 11005021.
 */
const FIRST = 11_005_001;
/**
 * One numeral for each row of days, picked by index.
 */
const numerals = [...'一二三四五六七'];

/**
 * The gift has neither costs nor yuan, the jade pack can be bought three times and the money pack
 * once.
 */
export const dayOffers: Offer[][] = days.map(([gift, forJade, price, goods, forMoney, yuan, more], i) =>
  (
    [
      { called: `第${numerals[i]}日贺礼`, gives: gift, limit: 1 },
      { called: forJade, gives: goods, costs: { [Item.Jade]: price }, limit: 3 },
      { called: forMoney, gives: more, yuan, limit: 1, ...RIBBON },
    ] as const
  ).map((offer, at) => ({
    id: FIRST + PACKS * i + at,
    tab: ShopTab.Activities,
    limitType: LimitType.Event,
    ...offer,
  })),
);

export const offers = dayOffers.flat();
