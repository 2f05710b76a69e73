import { Compare, Measure } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, weeklyGift } from '../shop/goods';
import { fromLevel } from '../systems';
import { BASKET, formulaList, herbThings, STAGES } from './formulas';

/** Not listed in any shop tab: a window offers it. */
const ELSEWHERE = -9;
export const OPENS = 23;
const { Daily, Once } = LimitType;

/** Each formula can be bought once, from the stage on at which it can be used. */
const forFormulas: Offer[] = formulaList.map(({ id, price, grade }) => ({
  id,
  tab: ELSEWHERE,
  gives: { [id]: 1 },
  costs: price ? { [Item.Jade]: price } : { [Item.Gold]: 1000 },
  limit: 1,
  limitType: Once,
  conditions: [{ type: Measure.Stage, value: STAGES[grade - 1], cond: Compare.AtLeast }],
}));

/** Herbs of higher grades cost more. Each is offered as soon as it can be used. */
const forHerbs: Offer[] = herbThings.map(({ id }, i) => ({
  id: 1_000_321 + i,
  tab: ShopTab.Diamonds,
  gives: { [id]: 10 },
  costs: { [Item.Jade]: [30, 60, 100, 160][i] },
  limit: 10,
  limitType: Daily,
  showConds: [...fromLevel(OPENS), { type: Measure.Stage, value: STAGES[i], cond: Compare.AtLeast }],
}));

export const offers: Offer[] = [
  ...forFormulas,
  ...forHerbs,
  weeklyGift(4_000_321, OPENS, '每周药篓', { [BASKET]: 21 }),
];
