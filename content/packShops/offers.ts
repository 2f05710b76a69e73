import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import {
  AFFINITY,
  COIN,
  DEW,
  DYE,
  FEATHER,
  FEATHER_KING,
  HASTE,
  JADE,
  KEY,
  type Offer,
  SCROLL,
  SILK,
} from '../shop/goods';
import { fromLevel } from '../systems';

const { Daily, Event } = LimitType;

/** Packs of one event, with ids in a row. Each can be bought once where nothing else is said. */
const packs = (firstId: number, rows: [called: string, gives: Offer['gives'], more?: Partial<Offer>][]): Offer[] =>
  rows.map(([called, gives, more], i) => ({
    id: firstId + i,
    tab: ShopTab.Activities,
    called,
    gives,
    limit: 1,
    limitType: Event,
    ...more,
  }));

export const marketOffers = packs(11_018_001, [
  ['赶集小礼', { [KEY]: 15, [COIN]: 1000 }, { limitType: Daily }],
  ['糖画摊', { [KEY]: 60, [HASTE]: 5 }, { costs: { [JADE]: 90 }, limit: 3 }],
  ['染坊', { [DYE]: 10, [SILK]: 1 }, { costs: { [JADE]: 240 }, limit: 2 }],
  ['羽毛铺', { [JADE]: 60, [FEATHER_KING]: 3 }, { yuan: 6, showMultiple: 420, limit: 2 }],
  ['书画斋', { [JADE]: 180, [SCROLL]: 5 }, { yuan: 18, showMultiple: 480, limit: 2 }],
  ['绸缎庄', { [JADE]: 300, [SILK]: 5 }, { yuan: 30, showMultiple: 520, limit: 2 }],
]);

export const welfareOffers = packs(11_019_001, [
  ['每日福袋', { [KEY]: 10, [HASTE]: 2 }, { limitType: Daily, priority: 1 }],
  ['开箱福袋', { [JADE]: 30, [KEY]: 30 }, { yuan: 1, limitType: Daily, priority: 2 }],
  ['灵羽福袋', { [FEATHER]: 20, [COIN]: 3000 }, { yuan: 3, limit: 3, priority: 3 }],
  ['仙露福袋', { [DEW]: 20, [JADE]: 60 }, { yuan: 6, limit: 2, priority: 4, showConds: fromLevel(10) }],
  ['满堂福袋', { [JADE]: 300, [KEY]: 150, [DYE]: 10 }, { yuan: 30, limit: 2, priority: 5 }],
]);

/** What lies in them stands with their luck. */
export const luckyOffers = packs(11_031_001, [
  ['试手气', {}, { limitType: Daily }],
  ['小惊喜', {}, { yuan: 6, limit: 5 }],
  ['大惊喜', {}, { yuan: 18, limit: 5 }],
  ['满堂彩', {}, { yuan: 30, limit: 5 }],
  ['天雷动', {}, { yuan: 68, limit: 5 }],
]);

export const selectionOffers = packs(11_042_001, [
  ['入门一签', { [KEY]: 20, [FEATHER]: 5 }, { limitType: Daily }],
  ['灵宠之选', { [AFFINITY]: 30, [JADE]: 60 }, { yuan: 6, showMultiple: 450, limit: 2 }],
  ['御风之选', { [FEATHER_KING]: 6, [JADE]: 120 }, { yuan: 12, showMultiple: 520, limit: 2 }],
  ['霓裳之选', { [SILK]: 3, [DYE]: 15, [JADE]: 300 }, { yuan: 30, showMultiple: 600 }],
  ['掌门之选', { [JADE]: 980, [KEY]: 400, [SCROLL]: 10, [SILK]: 5 }, { yuan: 98, showMultiple: 720 }],
]);

export const offers: Offer[] = [...marketOffers, ...welfareOffers, ...luckyOffers, ...selectionOffers];
