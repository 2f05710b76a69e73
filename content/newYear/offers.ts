import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

export const [POINTS, CRACKER, MERIT, DRUMSTICK, COUPON] = [153, 176, 177, 178, 179];
/** A frame for portraits, a title and the ground of a card: all in red and gold. */
export const [FRAME, TITLE, CARD] = [10_361, 10_161, 20_061];

const tab = ShopTab.Activities;

/** Drumsticks and firecrackers. */
export const packs: Offer[] = [
  {
    id: 11_043_001,
    tab,
    called: '开门红',
    gives: { [DRUMSTICK]: 1, [CRACKER]: 2 },
    limit: 1,
    limitType: LimitType.Daily,
  },
  ...(
    [
      ['鼓槌一捆', 200, { [DRUMSTICK]: 5 }],
      ['爆竹一挂', 150, { [CRACKER]: 10 }],
    ] as const
  ).map(([called, jade, gives], i) => ({
    id: 11_043_002 + i,
    tab,
    called,
    gives,
    costs: { [Item.Jade]: jade },
    limit: 2,
    limitType: LimitType.Daily,
  })),
  ...(
    [
      ['拜年小礼', 6, { [DRUMSTICK]: 6, [CRACKER]: 8, [Item.Jade]: 60 }, 3],
      ['团圆锦盒', 30, { [DRUMSTICK]: 32, [CRACKER]: 30, [Item.Jade]: 300, [Item.Dye]: 10 }, 3],
      ['满堂红宝匣', 98, { [DRUMSTICK]: 108, [CRACKER]: 80, [Item.Jade]: 980, [Item.Silk]: 15 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_043_004 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: LimitType.Event,
  })),
];

/** What the fair sells for its coupons. */
export const goods: Offer[] = soldFor(
  COUPON,
  11_043_101,
  [
    [CARD, 1, 260, LimitType.Event, 1],
    [TITLE, 1, 360, LimitType.Event, 1],
    [Item.Silk, 1, 24, LimitType.Event, 12],
    [Item.KingFeather, 1, 12, LimitType.Event, 20],
    [Item.Dye, 2, 15, LimitType.Event, 15],
    [CRACKER, 2, 10, LimitType.Event, 10],
    [Item.Jade, 20, 10, LimitType.Event, 20],
    [Item.BoxKey, 20, 10, LimitType.Event, 20],
    [Item.Haste, 5, 8, LimitType.Event, 20],
    [Item.Gold, 2000, 5, LimitType.Event, 50],
  ],
  { tab },
);

export const offers = [...packs, ...goods];
