import { DailySpecialType, MysteriousGiftCostType } from '../../src/activity/packs/rules';
import { AFFINITY, COIN, DEW, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { pickOffers, specialOffers, stageOffers } from './offers';
import { HELP } from './texts';

const [STAGES, PICKS, SPECIALS] = [1001, 1101, 1701];
const { Recharge, AD, Free } = MysteriousGiftCostType;
const stacks = (items: object) => Object.entries(items).map(([id, count]) => ({ id: Number(id), count }));

/** Adverts come late: where a host has none, the road ends at the first of them. */
const road: [MysteriousGiftCostType, object?][] = [
  [Free, { [KEY]: 20 }],
  [Free, { [COIN]: 3000, [HASTE]: 3 }],
  [Recharge],
  [Free, { [FEATHER]: 15 }],
  [Free, { [DEW]: 20 }],
  [Recharge],
  [Free, { [SCROLL]: 2, [DYE]: 3 }],
  [AD, { [JADE]: 60, [KEY]: 30 }],
  [Recharge],
  [AD, { [SILK]: 3, [AFFINITY]: 20 }],
];
let paid = 0;
const stages = road.map(([type, gives], i) => {
  const offer = type === Recharge ? stageOffers[paid++] : undefined;
  return { id: i + 1, type, shopId: offer?.id ?? 0, rewards: stacks(offer?.gives ?? gives!), activityId: STAGES };
});

/** What can be chosen, cheap things first. */
const goods: [id: number, count: number][] = [
  [KEY, 30],
  [COIN, 5000],
  [HASTE, 8],
  [FEATHER, 20],
  [DEW, 20],
  [FEATHER_KING, 3],
  [DYE, 10],
  [SCROLL, 4],
  [SILK, 3],
  [AFFINITY, 30],
];
const GOODS = 1;
const some = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => GOODS + from + i);
const places = [{ 0: some(0, 3) }, { 0: some(0, 5), 1: some(3, 7) }, { 0: some(3, 7), 1: some(5, 9), 2: some(6, 10) }];

const { superValue, limit, allLimitBuy } = DailySpecialType;
const typeOf = (i: number): DailySpecialType =>
  i < 2 ? superValue : i < specialOffers.length - 1 ? limit : allLimitBuy;

export const tables = {
  ActivityConfig: {
    [STAGES]: { id: STAGES, activityType: 10, conditions: fromLevel(6), when: { from: 2, days: 5, pause: 9 } },
    [PICKS]: { id: PICKS, activityType: 11, conditions: fromLevel(9), when: { from: 4, days: 7, pause: 7 } },
    [SPECIALS]: { id: SPECIALS, activityType: 17, conditions: fromLevel(8) },
  },
  Activity10Config: { [STAGES]: Object.fromEntries(stages.map((stage) => [stage.id, stage])) },
  Activity11Config: {
    [PICKS]: Object.fromEntries(
      pickOffers.map(({ id, gives, limit = 1, limitType = 0 }, i) => [
        id,
        { shopId: id, limit, limitType, chooseIds: places[i], rewards: stacks(gives) },
      ]),
    ),
  },
  Activity11TypeConfig: Object.fromEntries(goods.map(([id, count], i) => [GOODS + i, { reward: { id, count } }])),
  Activity17Config: {
    [SPECIALS]: Object.fromEntries(
      specialOffers.map(({ id, limit = 1, limitType = 0 }, i) => [
        id,
        { shopId: id, type: typeOf(i), limit, limitType },
      ]),
    ),
  },
  ActivityShopConfig: { [STAGES]: soldBy(stageOffers), [PICKS]: soldBy(pickOffers), [SPECIALS]: soldBy(specialOffers) },
  AdvertisementConfig: { 8: { count: 20 } },
  RuleConfig: { 50: { id: 50, name: HELP, text: HELP + 1 } },
};
