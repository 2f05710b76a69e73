/*
 * Defines the packs of the four pack shops as rows of name, contents and terms. A helper numbers
 * the rows of each shop and fills in the usual terms, and a row's own terms replace them. A pack
 * with neither yuan nor costs has no price. The tables pick some packs by position, so the order
 * here is part of the data.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';
import { fromLevel } from '../systems';

const { Daily, Event } = LimitType;

/** Creates the packs of an event with consecutive ids. By default, each can be bought once. */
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

/**
 * Ids count up from the first one, so the sixth pack is 11_018_006. Add new packs at the end, or
 * the ids of the later ones change.
 */
export const marketOffers = packs(11_018_001, [
  ['赶集小礼', { [Item.BoxKey]: 15, [Item.Gold]: 1000 }, { limitType: Daily }],
  ['糖画摊', { [Item.BoxKey]: 60, [Item.Haste]: 5 }, { costs: { [Item.Jade]: 90 }, limit: 3 }],
  ['染坊', { [Item.Dye]: 10, [Item.Silk]: 1 }, { costs: { [Item.Jade]: 240 }, limit: 2 }],
  ['羽毛铺', { [Item.Jade]: 60, [Item.KingFeather]: 3 }, { yuan: 6, ...RIBBON, limit: 2 }],
  ['书画斋', { [Item.Jade]: 180, [Item.WingScroll]: 5 }, { yuan: 18, ...RIBBON, limit: 2 }],
  ['绸缎庄', { [Item.Jade]: 300, [Item.Silk]: 5 }, { yuan: 30, ...RIBBON, limit: 2 }],
]);

/**
 * The second and third packs are looked up by position in Activity19Config, which makes them free
 * after enough opened boxes. Putting a pack before them would give that benefit to the wrong ones.
 * The fourth is shown only from level 10.
 */
export const welfareOffers = packs(11_019_001, [
  ['每日福袋', { [Item.BoxKey]: 10, [Item.Haste]: 2 }, { limitType: Daily, priority: 1 }],
  ['开箱福袋', { [Item.Jade]: 30, [Item.BoxKey]: 30 }, { yuan: 1, limitType: Daily, priority: 2 }],
  ['灵羽福袋', { [Item.Feather]: 20, [Item.Gold]: 3000 }, { yuan: 3, limit: 3, priority: 3 }],
  ['仙露福袋', { [Item.SpiritDew]: 20, [Item.Jade]: 60 }, { yuan: 6, limit: 2, priority: 4, showConds: fromLevel(10) }],
  ['满堂福袋', { [Item.Jade]: 300, [Item.BoxKey]: 150, [Item.Dye]: 10 }, { yuan: 30, limit: 2, priority: 5 }],
]);

/** The contents are defined together with their chances. */
export const luckyOffers = packs(11_031_001, [
  ['试手气', {}, { limitType: Daily }],
  ['小惊喜', {}, { yuan: 6, limit: 5 }],
  ['大惊喜', {}, { yuan: 18, limit: 5 }],
  ['满堂彩', {}, { yuan: 30, limit: 5 }],
  ['天雷动', {}, { yuan: 68, limit: 5 }],
]);

/**
 * The last two packs name no limit and keep the default of one for the whole event, while the two
 * before them can be bought twice.
 */
export const selectionOffers = packs(11_042_001, [
  ['入门一签', { [Item.BoxKey]: 20, [Item.Feather]: 5 }, { limitType: Daily }],
  ['仙缘之选', { [Item.Affinity]: 30, [Item.Jade]: 60 }, { yuan: 6, ...RIBBON, limit: 2 }],
  ['御风之选', { [Item.KingFeather]: 6, [Item.Jade]: 120 }, { yuan: 12, ...RIBBON, limit: 2 }],
  ['霓裳之选', { [Item.Silk]: 3, [Item.Dye]: 15, [Item.Jade]: 300 }, { yuan: 30, ...RIBBON }],
  [
    '掌门之选',
    { [Item.Jade]: 980, [Item.BoxKey]: 400, [Item.WingScroll]: 10, [Item.Silk]: 5 },
    { yuan: 98, ...RIBBON },
  ],
]);

/**
 * The four id ranges start far apart, so the shops can be joined here without clashes.
 */
export const offers: Offer[] = [...marketOffers, ...welfareOffers, ...luckyOffers, ...selectionOffers];
