/*
 * Lists the hammer packs for the activities tab: one without a price, one for jade and three for
 * yuan. The paid ones take their ids from their position, so a row inserted between them moves the
 * ids after it.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

/**
 * The event's tables hold this number in a constant of their own, so change both together.
 */
export const HAMMER = 157;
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
    costs: { [Item.Jade]: 160 },
    limit: 3,
    limitType: Daily,
  },
  ...(
    [
      ['雏鸟小礼', 6, { [HAMMER]: 6, [Item.Jade]: 60 }, 3],
      ['百灵礼匣', 30, { [HAMMER]: 32, [Item.Jade]: 300, [Item.PetFruit]: 300 }, 3],
      ['灵木宝箱', 98, { [HAMMER]: 110, [Item.Jade]: 980, [Item.PetDew]: 40, [Item.RarePetEgg]: 5 }, 2],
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
