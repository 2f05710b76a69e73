/*
 * Lists what the hunt sells, in two groups that are joined at the end. Gifts hand out pearls free,
 * for jade or for money; the market takes seals or coral. Gifts carry their settings in each row,
 * while the market gets its rows from a shared helper and then a priority by position.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

/**
 * The hunt's tables declare the same four numbers; they have to stay equal.
 */
export const [PEARL, CORAL, SEAL, FRAME] = [159, 160, 161, 10_348];
/**
 * Daily limits apply to the free and the jade pack, Event limits to the paid packs and the market.
 */
const { Daily, Event } = LimitType;
const tab = ShopTab.Activities;

/** Pearls in packs. */
export const gifts: Offer[] = [
  { id: 11_041_001, tab, called: '一口仙气', gives: { [PEARL]: 1 }, limit: 1, limitType: Daily },
  {
    id: 11_041_002,
    tab,
    called: '避水锦囊',
    gives: { [PEARL]: 5 },
    costs: { [Item.Jade]: 200 },
    limit: 2,
    limitType: Daily,
  },
  ...(
    [
      ['虾兵小礼', 6, { [PEARL]: 8, [Item.Jade]: 60 }, 3],
      ['蟹将宝匣', 30, { [PEARL]: 42, [Item.Jade]: 300, [Item.Dye]: 10 }, 3],
      ['龙女妆奁', 98, { [PEARL]: 140, [Item.Jade]: 980, [SEAL]: 6 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_041_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];

/** The market below the sea. The best stands first. */
export const market: Offer[] = [
  ...soldFor(
    SEAL,
    11_041_101,
    [
      [FRAME, 1, 20, Event, 1],
      [Item.Silk, 4, 6, Event, 5],
      [Item.RarePetEgg, 2, 3, Event, 10],
    ],
    { tab },
  ),
  ...soldFor(
    CORAL,
    11_041_111,
    [
      [SEAL, 1, 40, Event, 5],
      [PEARL, 1, 20, Event, 10],
      [Item.Jade, 50, 18, Event, 20],
      [Item.KingFeather, 2, 12, Event, 10],
      [Item.Dye, 2, 6, Event, 20],
      [Item.BoxKey, 10, 3, Event, 99],
    ],
    { tab },
  ),
].map((offer, i) => ({ ...offer, priority: i }));

/**
 * Only market rows carry a priority. It counts through both currencies, from 0 for the frame to 8
 * for the keys, so moving a row changes its rank.
 */
export const offers: Offer[] = [...gifts, ...market];
