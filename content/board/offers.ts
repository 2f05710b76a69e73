/*
 * Lists the shop offers of the event: a daily gift without a price, a daily exchange of jade for
 * dice, and packs sold for yuan with a limit per event.
 */
import { CHOSEN_DIE, DIE } from '../../src/activity/board/rows';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

const tab = ShopTab.Activities;
/**
 * The position of a pack sets its id, 11021003 for the first, so inserting or reordering rows
 * changes which pack an id means.
 */
const packs: [called: string, yuan: number, gives: Record<number, number>, limit: number][] = [
  ['小荷包', 6, { [CHOSEN_DIE]: 2, [DIE]: 6, [Item.Jade]: 60 }, 3],
  ['莲叶提篮', 30, { [CHOSEN_DIE]: 8, [DIE]: 30, [Item.Jade]: 300, [Item.Haste]: 20 }, 3],
  ['乌篷宝船', 68, { [CHOSEN_DIE]: 20, [DIE]: 66, [Item.Jade]: 680, [Item.Silk]: 10 }, 2],
];

/** Dice and related packs. */
export const offers: Offer[] = [
  {
    id: 11_021_001,
    tab,
    called: '渡口小礼',
    gives: { [DIE]: 2, [Item.BoxKey]: 10 },
    limit: 1,
    limitType: LimitType.Daily,
  },
  {
    id: 11_021_002,
    tab,
    called: '一把玉骰',
    gives: { [DIE]: 5 },
    costs: { [Item.Jade]: 150 },
    limit: 2,
    limitType: LimitType.Daily,
  },
  ...packs.map(([called, yuan, gives, limit], i) => ({
    id: 11_021_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: LimitType.Event,
  })),
];
