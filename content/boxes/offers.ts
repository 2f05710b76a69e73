/*
 * Lists what the shop sells for the lucky boxes: packs that are free, cost jade or cost money, and
 * goods that are paid for with pearls. Both lists put their offers on the same shop tab and are
 * joined at the end.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

/** A box for a token, one of the player's choice for a voucher, and pearls that lie in every one. */
export const [TICKET, VOUCHER, PEARL] = [212, 210, 211];

const tab = ShopTab.Activities;
const { Daily, Event } = LimitType;

/**
 * The first pack has neither costs nor yuan, which makes it the free one. The paid packs count on
 * from 11_049_003 by position, up to 11_049_005, so an id written by hand must stay clear of them.
 */
export const packs: Offer[] = [
  { id: 11_049_001, tab, called: '今日一符', gives: { [TICKET]: 1 }, limit: 1, limitType: Daily },
  {
    id: 11_049_002,
    tab,
    called: '五符小盒',
    gives: { [TICKET]: 5 },
    costs: { [Item.Jade]: 200 },
    limit: 2,
    limitType: Daily,
  },
  ...(
    [
      ['迎福小礼', 6, { [TICKET]: 8, [Item.Jade]: 60 }, 3],
      ['纳福锦盒', 30, { [TICKET]: 42, [Item.Jade]: 300, [VOUCHER]: 2 }, 3],
      ['洪福宝箱', 98, { [TICKET]: 140, [Item.Jade]: 980, [VOUCHER]: 8 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_049_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];

/**
 * The priority follows the order of the rows, starting at 1, so moving a row also moves its offer.
 * It is spread in last and replaces a priority that soldFor may have set.
 */
export const goods: Offer[] = soldFor(
  PEARL,
  11_049_101,
  [
    [VOUCHER, 1, 20, Event, 8],
    [Item.Silk, 2, 24, Event, 8],
    [Item.Jade, 60, 25, Event, 10],
    [Item.KingFeather, 3, 20, Event, 8],
    [Item.Dye, 8, 14, Event, 10],
    [Item.SkillBook, 1, 10, Event, 8],
    [Item.BoxKey, 10, 8, Event, 20],
    [Item.Haste, 5, 6, Event, 15],
    [Item.Feather, 10, 6, Event, 15],
    [Item.Gold, 3000, 5, Event, 30],
  ],
  { tab },
).map((offer, i) => ({ ...offer, priority: i + 1 }));

export const offers: Offer[] = [...packs, ...goods];
