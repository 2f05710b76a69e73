/*
 * Lists the shop offers that give red thread: a free one and one for Jade with daily limits, and
 * three paid ones limited per event. The paid ids count up from 11_040_003 by position, so moving
 * a row gives it another id.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

/** The red thread that ties two people together. */
export const THREAD = 158;

/**
 * Shared by all the offers below, which therefore appear under one tab.
 */
const tab = ShopTab.Activities;

/** The pedlar by the bridge. */
export const offers: Offer[] = [
  { id: 11_040_001, tab, called: '一线牵', gives: { [THREAD]: 1 }, limit: 1, limitType: LimitType.Daily },
  {
    id: 11_040_002,
    tab,
    called: '红线团',
    gives: { [THREAD]: 5 },
    costs: { [Item.Jade]: 200 },
    limit: 2,
    limitType: LimitType.Daily,
  },
  ...(
    [
      ['喜鹊小礼', 6, { [THREAD]: 8, [Item.Jade]: 60 }, 3],
      ['鹊桥锦盒', 30, { [THREAD]: 42, [Item.Jade]: 300, [Item.Dye]: 10 }, 3],
      ['月老宝匣', 98, { [THREAD]: 140, [Item.Jade]: 980, [Item.Silk]: 15 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_040_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: LimitType.Event,
  })),
];
