/*
 * Builds the tables for the gift path, the packs with chosen contents and the daily specials. The
 * path mixes free, advert and paid stages, and the paid ones take their contents and shop id from
 * the stage offers. The other two activities go through their offers in order and add choices or a
 * type by position. The shop table then sells the same offers under the same activity ids.
 */
import { DailySpecialType, MysteriousGiftCostType } from '../../src/activity/packs/rules';
import { Item, type Items, stacks, words } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { pickOffers, specialOffers, stageOffers } from './offers';

const [STAGES, PICKS, SPECIALS] = [1001, 1101, 1701];
const { Recharge, AD, Free } = MysteriousGiftCostType;

/** The stages with adverts come late, because the path ends there on hosts without adverts. */
const road: [MysteriousGiftCostType, Items?][] = [
  [Free, { [Item.BoxKey]: 20 }],
  [Free, { [Item.Gold]: 3000, [Item.Haste]: 3 }],
  [Recharge],
  [Free, { [Item.Feather]: 15 }],
  [Free, { [Item.SpiritDew]: 20 }],
  [Recharge],
  [Free, { [Item.WingScroll]: 2, [Item.Dye]: 3 }],
  [AD, { [Item.Jade]: 60, [Item.BoxKey]: 30 }],
  [Recharge],
  [AD, { [Item.Silk]: 3, [Item.Affinity]: 20 }],
];
/**
 * Counts the paid stages passed so far. It relies on map running from first to last: stages 3, 6
 * and 9 take the offers 0, 1 and 2.
 */
let paid = 0;
const stages = road.map(([type, gives], i) => {
  // There must be at least as many stage offers as Recharge entries in road. A further one would
  // find neither an offer nor contents of its own.
  const offer = type === Recharge ? stageOffers[paid++] : undefined;
  // A shopId of 0 marks a stage without a purchase. A paid stage grants the contents of its offer,
  // so shop and path can't differ.
  return { id: i + 1, type, shopId: offer?.id ?? 0, rewards: stacks(offer?.gives ?? gives!), activityId: STAGES };
});

/** The items to choose from, cheap ones first. */
const goods: [id: number, count: number][] = [
  [Item.BoxKey, 30],
  [Item.Gold, 5000],
  [Item.Haste, 8],
  [Item.Feather, 20],
  [Item.SpiritDew, 20],
  [Item.KingFeather, 3],
  [Item.Dye, 10],
  [Item.WingScroll, 4],
  [Item.Silk, 3],
  [Item.Affinity, 30],
];
/**
 * The id of the first entry in goods; the others follow by position, so reordering goods changes
 * the meaning of the ranges below.
 */
const GOODS = 1;
/**
 * Ids of the goods from one position up to, but not including, another: some(3, 7) gives 4, 5, 6
 * and 7.
 */
const some = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => GOODS + from + i);
/**
 * One entry for each pick offer, in the same order, with the choices for each of its places. The
 * dearer packs have more places and reach further down the list: the free one offers ids 1 to 3,
 * and the last place of the dearest offers 7 to 10. Ranges overlap, so the same item can be
 * offered in two places of a pack.
 */
const places = [{ 0: some(0, 3) }, { 0: some(0, 5), 1: some(3, 7) }, { 0: some(3, 7), 1: some(5, 9), 2: some(6, 10) }];

const { superValue, limit, allLimitBuy } = DailySpecialType;
/**
 * With six offers, 0 and 1 are superValue, 2 to 4 are limit, and 5 is allLimitBuy. It has to stay
 * outside the table below, where the name limit means the number of purchases and hides this type.
 */
const typeOf = (i: number): DailySpecialType =>
  i < 2 ? superValue : i < specialOffers.length - 1 ? limit : allLimitBuy;

export const tables = {
  ActivityConfig: {
    [STAGES]: { id: STAGES, activityType: 10, conditions: fromLevel(6), when: eachRound(1, 5) },
    [PICKS]: { id: PICKS, activityType: 11, conditions: fromLevel(9), when: eachRound(25, 7) },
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
  RuleConfig: {
    50: {
      id: 50,
      name: words('神秘赠礼说明'),
      text: words('沿着道路依次领取赠礼：有的免费，有的观看广告即可，有的需要购买。取得一份之后，下一份才会打开。'),
    },
  },
};
