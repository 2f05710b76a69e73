/*
 * Defines the regular offers of the shop, page by page, and joins them into one list. Most pages
 * are short tables whose rows receive id, tab and shared fields from a `map`, so an id depends on
 * the position: new rows belong at the end of a page, since inserting one would shift the ids
 * after it. Prices are in jade, yuan or affinity, and a few rows have no price at all. The jade
 * page also sets the value of items from which the ribbons of the packs are calculated, so a
 * changed price there changes the percentages elsewhere.
 */
import { GENERAL } from '../../src/role/looks/suitCosts';
import { LimitType, ShopTab, ShopType } from '../../src/shop/shop/rows';
import { FIREWORKS, SUIT_BOX } from '../items/things';
import { Item } from '../kit';
import { OTHER_FACE, OTHER_PATH } from '../login/tables';
import { fromLevel } from '../systems';
import { forJade, type Offer, RIBBON, shortPack } from './goods';
import { lookOffers } from './looks';

/**
 * Short names that keep the lines of the tables compact.
 */
const { Daily: DAILY, Weekly: WEEKLY, Once: ONCE } = LimitType;

/** Offers for jade, with limits that are reset regularly. */
const diamondPage = forJade(1_000_101, 1, [
  [Item.BoxKey, 20, 60, DAILY, 5],
  [Item.Haste, 2, 40, DAILY, 5],
  [Item.Gold, 2000, 50, DAILY, 10],
  [Item.Feather, 10, 60, DAILY, 5, 4],
  [Item.SpiritDew, 10, 60, DAILY, 5, 8],
  [Item.Dye, 5, 100, WEEKLY, 6],
  [Item.WingScroll, 2, 80, WEEKLY, 10, 12],
  [Item.KingFeather, 2, 90, WEEKLY, 6, 4],
  [Item.SpiritCrystal, 1, 90, WEEKLY, 6, 8],
  [Item.Silk, 1, 160, WEEKLY, 5],
  [Item.SkillBook, 1, 200, ONCE, 1],
  [GENERAL, 1, 180, WEEKLY, 5],
  [OTHER_PATH, 1, 500, WEEKLY, 1, 17],
  [OTHER_FACE, 1, 300, WEEKLY, 1, 17],
  [FIREWORKS, 1, 60, WEEKLY, 5],
  [SUIT_BOX, 1, 680, ONCE, 1],
]);

/**
 * Ten jade for each yuan, so 6 yuan buy 60 and 648 buy 6480. This is the same rate that the
 * ribbons use to turn a price into jade. Names and pictures are chosen by position, so a seventh
 * price would need both a name here and a `jade_heap_7` in the shop art.
 */
const jadePacks: Offer[] = [6, 30, 68, 128, 328, 648].map((yuan, i) => ({
  id: 2_000_001 + i,
  tab: ShopTab.Goods,
  tag: 1,
  called: ['一捧灵玉', '一袋灵玉', '一匣灵玉', '一箱灵玉', '一车灵玉', '一山灵玉'][i],
  icon: `jade_heap_${i + 1}`,
  gives: { [Item.Jade]: yuan * 10 },
  yuan,
  isDouble: 1,
}));

/** Packs with tokens, which replace money: one token for each yuan. The last pack is for players who have paid a lot. */
const tokenPacks: Offer[] = [6, 30, 68, 128, 328, 648, 1000].map((yuan, i) => ({
  id: 2_000_101 + i,
  tab: ShopTab.Goods,
  type: ShopType.TokenPack,
  tag: 2,
  called: `${yuan}枚云符`,
  icon: `token_heap_${i + 1}`,
  gives: { [Item.Token]: yuan },
  first: { [Item.Affinity]: 5 * (i + 1) },
  yuan,
}));

/**
 * Daily offers have tag 1 and weekly ones tag 2, in line with their limits. The two rows without
 * `yuan` are free and carry no ribbon. `RIBBON` only marks a row; `addRibbons` replaces its 1 with
 * the real percentage. For the pack with 20,000 gold and 200 jade, gold at 50 jade for 2000 is
 * worth 500, so 700 jade for 12 yuan make 583 percent, shown as 580. Each item in a marked pack
 * needs a jade value, otherwise the build stops with an error.
 */
const limitedPage: Offer[] = [
  { called: '每日签礼', tag: 1, gives: { [Item.BoxKey]: 10, [Item.Gold]: 500 }, limitType: DAILY, limit: 1 },
  {
    called: '开箱小礼',
    tag: 1,
    gives: { [Item.BoxKey]: 60, [Item.Haste]: 4 },
    yuan: 1,
    ...RIBBON,
    limitType: DAILY,
    limit: 1,
  },
  {
    called: '修行小礼',
    tag: 1,
    gives: { [Item.Jade]: 120, [Item.BoxKey]: 80 },
    yuan: 6,
    ...RIBBON,
    limitType: DAILY,
    limit: 2,
  },
  {
    called: '铜钱小礼',
    tag: 1,
    gives: { [Item.Gold]: 20_000, [Item.Jade]: 200 },
    yuan: 12,
    ...RIBBON,
    limitType: DAILY,
    limit: 2,
  },
  { called: '每周签礼', tag: 2, gives: { [Item.Jade]: 50, [Item.Affinity]: 5 }, limitType: WEEKLY, limit: 1 },
  {
    called: '羽翼周礼',
    tag: 2,
    gives: { [Item.Feather]: 80, [Item.KingFeather]: 6 },
    yuan: 30,
    ...RIBBON,
    limitType: WEEKLY,
    limit: 2,
  },
  {
    called: '灵伴周礼',
    tag: 2,
    gives: { [Item.SpiritDew]: 80, [Item.SpiritCrystal]: 6 },
    yuan: 30,
    ...RIBBON,
    limitType: WEEKLY,
    limit: 2,
  },
  {
    called: '霓裳周礼',
    tag: 2,
    gives: { [Item.Dye]: 60, [Item.Silk]: 8 },
    yuan: 68,
    ...RIBBON,
    limitType: WEEKLY,
    limit: 1,
  },
].map((row, i) => ({ id: 4_000_101 + i, tab: ShopTab.Limited, ...row }));

/**
 * The position also selects the picture, `gift_heap_1` to `gift_heap_3`, so a fourth offer needs
 * another gift in the shop art. The row is spread last and could override the shared limit of 1,
 * which none does.
 */
const specialPage: Offer[] = [
  {
    called: '初入仙途礼',
    type: 0,
    gives: { [Item.Jade]: 300, [Item.BoxKey]: 150, [Item.Haste]: 10 },
    yuan: 6,
    ...RIBBON,
    limitType: ONCE,
  },
  {
    called: '今日特惠',
    type: ShopType.DailyOffer,
    gives: { [Item.Jade]: 180, [Item.BoxKey]: 60, [Item.Affinity]: 5 },
    yuan: 12,
    ...RIBBON,
    limitType: DAILY,
  },
  {
    called: '本周特惠',
    type: ShopType.WeeklyOffer,
    gives: { [Item.Jade]: 680, [Item.Dye]: 30, [Item.Affinity]: 20 },
    yuan: 30,
    ...RIBBON,
    limitType: WEEKLY,
  },
].map((row, i) => ({ id: 3_000_101 + i, tab: ShopTab.Special, icon: `gift_heap_${i + 1}`, limit: 1, ...row }));

/** Looks that are sold for affinity, by group. The page only contains items that can be owned once. */
const exchangePage: Offer[] = (
  [
    [3, 10_302, 60],
    [3, 10_403, 40],
    [3, 10_503, 80],
    [3, 20_004, 50],
    [4, 40_202, 200],
    [4, 40_502, 240],
    [4, 41_702, 180, 20],
  ] as const
).map(([tag, look, price, level = 1], i) => ({
  id: 16_000_101 + i,
  tab: ShopTab.Exchange,
  tag,
  gives: { [look]: 1 },
  costs: { [Item.Affinity]: price },
  conditions: fromLevel(level),
}));

/** Packs that are offered when something is missing, by theme. */
const limitedPacks: Offer[] = [
  shortPack(1, '羽翼助力礼', { [Item.Feather]: 120, [Item.KingFeather]: 8 }),
  shortPack(8, '灵伴助力礼', { [Item.SpiritDew]: 120, [Item.SpiritCrystal]: 8 }),
  shortPack(99, '开箱助力礼', { [Item.BoxKey]: 200, [Item.Haste]: 10 }),
];

/**
 * Each group has its own range of ids, such as 1,000,101 onwards for the jade page and 9,000,000
 * plus the look for looks. They must not overlap, because the shop table is keyed by id. The
 * narrowest gap lies between jade packs, from 2,000,001, and token packs, from 2,000,101.
 */
export const offers: Offer[] = [
  ...diamondPage,
  ...jadePacks,
  ...tokenPacks,
  ...specialPage,
  ...limitedPage,
  ...exchangePage,
  ...limitedPacks,
  ...lookOffers,
];
