import { LimitType } from '../../src/shop/shop/rows';
import { soulId } from '../petSouls/kinds';
import { forJade, type Offer, RIBBON, shortPack, weeklyGift } from '../shop/goods';
import { fromLevel } from '../systems';
import { GOURDS, INCENSES, SAND } from './things';

const { Daily } = LimitType;
const OPENS = 26;
/** Not listed in any shop tab: a window offers it. */
const ELSEWHERE = -9;

/** Recipes that turn each item into the next better one: for incenses and for gourds. */
const steps = (first: number, things: readonly number[], sand: number): Offer[] =>
  things.map((thing, i) => ({
    id: first + i,
    tab: ELSEWHERE,
    gives: { [thing]: 1 },
    costs: i ? { [things[i - 1]]: 3 } : { [SAND]: sand },
    conditions: fromLevel(OPENS),
  }));
export const incenseRecipes = steps(8_000_101, INCENSES, 30);
export const gourdRecipes = steps(8_000_111, GOURDS, 5);

/** Allows the player to choose the souls that he prefers. */
export const firstSoulOffer: Omit<Offer, 'tab'> = {
  id: 11_000_021,
  called: '自选宠魂礼',
  gives: [
    [soulId(5, 3), 1],
    [INCENSES[1], 2],
    [GOURDS[2], 5],
  ],
  yuan: 30,
  ...RIBBON,
  conditions: fromLevel(OPENS),
};

export const offers: Offer[] = [
  ...incenseRecipes,
  ...gourdRecipes,
  ...forJade(1_000_171, OPENS, [
    [INCENSES[0], 1, 50, Daily, 3],
    [GOURDS[0], 5, 40, Daily, 5],
    [GOURDS[1], 2, 45, Daily, 5],
    [SAND, 20, 40, Daily, 3],
  ]),
  weeklyGift(4_000_171, OPENS, '猎魂小礼', { [INCENSES[0]]: 7, [GOURDS[0]]: 35 }),
  shortPack(19, '宠魂礼包', { [GOURDS[2]]: 10, [INCENSES[1]]: 3 }),
];
