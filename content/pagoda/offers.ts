/*
 * Lists the pagoda's shop offers: a free lot and a jade offer with daily limits, then three packs
 * for yuan limited per event.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

/** Opens a box of the pagoda. */
export const LOT = 105;
const { Daily, Event } = LimitType;
const tab = ShopTab.Activities;

/**
 * The packs take their ids from their position, 11_023_003 to 11_023_005, so inserting one before
 * another shifts the later ids.
 */
export const offers: Offer[] = [
  { id: 11_023_001, tab, called: '今日塔签', gives: { [LOT]: 1 }, limit: 1, limitType: Daily },
  {
    id: 11_023_002,
    tab,
    called: '一把塔签',
    gives: { [LOT]: 5 },
    costs: { [Item.Jade]: 180 },
    limit: 2,
    limitType: Daily,
  },
  ...(
    [
      ['登塔行囊', 6, { [LOT]: 8, [Item.Jade]: 60 }, 3],
      ['登塔锦盒', 30, { [LOT]: 42, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
      ['凌云宝箱', 98, { [LOT]: 145, [Item.Jade]: 980, [Item.Haste]: 40, [Item.Silk]: 10 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_023_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];
