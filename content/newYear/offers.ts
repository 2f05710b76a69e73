/*
 * Lists the packs of the fair in three groups: one daily pack without a price, two daily packs for
 * jade and three for yuan with a limit over the event. Ids in the last two groups are counted up
 * from a fixed start.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item, type Offer } from '../kit';

/**
 * The item ids serve as computed keys in gives, so one drumstick is written as 178: 1.
 */
export const [POINTS, CRACKER, MERIT, DRUMSTICK, COUPON] = [153, 176, 177, 178, 179];
/** A frame for portraits, a title and the ground of a card: all in red and gold. */
export const [FRAME, TITLE, CARD] = [10_361, 10_161, 20_061];

/**
 * Shared by all packs. The jade packs take the ids 11043002 and 11043003, and the yuan packs start
 * right after them, so a third jade pack would clash with the first yuan pack.
 */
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

/**
 * The same array under a second name, the one that the mount offers are exported by as well.
 */
export const offers = packs;
