/*
 * Lists what the shops and packs sell around curios: a daily item whose price climbs, a block of
 * rows priced in jade, and one short pack. The one-time starter pack is exported by itself,
 * because its type leaves out the tab and its user must supply one.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, RIBBON, shortPack } from '../shop/goods';
import { fromLevel } from '../systems';

/**
 * The same four ids are exported by shops.ts, so a change has to be made in both places.
 */
const [RESOURCE, BALM, DEW, MARROW] = [128, 130_001, 130_002, 130_003];
const [KEY_CASKET, DEW_CUP] = [130_615, 130_609];
/**
 * Equals the level of the first shop in shops.ts.
 */
const CURIOS_COME = 21;
const { Daily, Weekly, Once } = LimitType;

/** The price rises with each purchase on a day. */
const sand: Offer = {
  id: 1_000_023,
  tab: ShopTab.Elsewhere,
  gives: { [RESOURCE]: 60 },
  costs: { [Item.Jade]: 20 },
  costAgain: [30, 40, 60, 80, 100].map((count) => [{ id: Item.Jade, count }]),
  limit: 10,
  limitType: Daily,
};

/** A one-time offer for players who start collecting curios. */
export const firstCurioOffer: Omit<Offer, 'tab'> = {
  id: 11_000_015,
  called: '秘宝珍藏礼',
  gives: [
    [DEW_CUP, 1],
    [Item.CurioTicket, 10],
    [Item.Jade, 300],
  ],
  yuan: 30,
  ...RIBBON,
  conditions: fromLevel(CURIOS_COME),
};

export const offers: Offer[] = [
  sand,
  ...forJade(1_000_251, CURIOS_COME, [
    [Item.CurioTicket, 1, 60, Daily, 3],
    [BALM, 30, 40, Daily, 5],
    [DEW, 10, 60, Daily, 3],
    [MARROW, 2, 120, Weekly, 5],
    [KEY_CASKET, 1, 1200, Once, 1],
  ]),
  shortPack(14, '淘宝助力礼', { [Item.CurioTicket]: 12, [RESOURCE]: 200 }),
];
