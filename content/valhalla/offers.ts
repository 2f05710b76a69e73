/*
 * Lists the offers around heroes: items for jade, heroes for keepsakes, two packs and extra
 * line-ups. The keepsake rows and exchange offers are generated from the keepsakes, so a new
 * keepsake brings both with it.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, shortPack, weeklyGift } from '../shop/goods';
import { keepsakes } from './kinds';
import { CANDLE, INCENSE, LANTERN, OPENS, PACT, SAND, SEAL } from './tables';

/** The shop tab where keepsakes are exchanged for heroes, and the value for offers that only windows show. */
const [EXCHANGE, ELSEWHERE] = [14, -9];
/**
 * The price of a hero in his own keepsake: 20 of item 126901 buy hero 126173. The short pack holds
 * 5 of that first keepsake, a quarter of the price.
 */
const KEEPSAKES = 20;
/**
 * The offer can be bought PLANS - 1 = 4 times, for 1200 jade in all. PLANS equals planCountLimit
 * in tables.ts, but nothing links the two, so change them together.
 */
const [PLAN, PLANS] = [1202, 5];
const { Daily, Weekly, Once } = LimitType;

export const offers: Offer[] = [
  ...forJade(1_002_161, OPENS, [
    [INCENSE, 1, 45, Daily, 10],
    [CANDLE, 1, 130, Daily, 3],
    [LANTERN, 1, 350, Weekly, 3],
    [Item.BrightSoulCrystal, 20, 60, Daily, 5],
    [Item.PureSoulCrystal, 5, 60, Daily, 3],
    [PACT, 1, 120, Weekly, 5],
    [SEAL, 1, 680, Weekly, 1],
    [SAND, 1, 50, Weekly, 5],
    ...keepsakes.map(({ id }) => [id, 1, 80, Weekly, 5] as const),
  ]),
  ...keepsakes.map(({ id, hero }, i) => ({
    id: 14_000_001 + i,
    tab: EXCHANGE,
    gives: { [hero]: 1 },
    costs: { [id]: KEEPSAKES },
  })),
  weeklyGift(4_002_161, OPENS, '每周引魂香', { [INCENSE]: 14, [Item.FaintSoulCrystal]: 140 }),
  shortPack(10, '英灵助力礼', { [CANDLE]: 5, [INCENSE]: 20, [keepsakes[0].id]: 5 }),
  {
    id: PLAN,
    tab: ELSEWHERE,
    called: '英灵阵容',
    gives: {},
    costs: { [Item.Jade]: 300 },
    limit: PLANS - 1,
    limitType: Once,
  },
];
