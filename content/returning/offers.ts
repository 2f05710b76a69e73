import { DailySpecialType } from '../../src/activity/returning/rows';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { COIN, DYE, FEATHER_KING, HASTE, JADE, KEY, type Offer, SCROLL, SILK } from '../shop/goods';

/** On the pages of packs: what is sold for each missed day, and for each missed week. */
const [DAYS, WEEKS] = [0, 1];
const [FIRST_PACK, FIRST_SPECIAL] = [19_000_501, 19_000_551];

type Pack = Pick<Offer, 'called' | 'gives' | 'yuan' | 'costs' | 'showMultiple'> & { limit: number; tag?: number };

// How often something is sold depends on the missed days; the rows below say it for one.
const sale = (id: number, { limit: _limit, ...pack }: Pack): Offer => ({ id, tab: ShopTab.Activities, ...pack });

const packs: Pack[] = [
  { called: '檐下灯', tag: DAYS, gives: { [KEY]: 10, [COIN]: 500 }, limit: 1 },
  { called: '热茶一盏', tag: DAYS, gives: { [JADE]: 60, [KEY]: 40, [HASTE]: 3 }, yuan: 6, limit: 1 },
  { called: '新衣一身', tag: DAYS, gives: { [JADE]: 120, [SILK]: 2, [DYE]: 8 }, yuan: 12, limit: 1 },
  { called: '羽扇一柄', tag: DAYS, gives: { [JADE]: 180, [FEATHER_KING]: 8, [HASTE]: 6 }, yuan: 18, limit: 1 },
  {
    called: '行囊一副',
    tag: DAYS,
    gives: { [JADE]: 300, [KEY]: 180, [SCROLL]: 6, [COIN]: 12_000 },
    yuan: 30,
    limit: 1,
  },
  { called: '故人来信', tag: WEEKS, gives: { [KEY]: 60, [SCROLL]: 3, [COIN]: 8000 }, limit: 1 },
  {
    called: '接风宴',
    tag: WEEKS,
    gives: { [JADE]: 300, [KEY]: 200, [FEATHER_KING]: 8, [HASTE]: 10 },
    yuan: 30,
    limit: 2,
  },
  { called: '灯下长谈', tag: WEEKS, gives: { [JADE]: 450, [KEY]: 280, [SCROLL]: 10, [DYE]: 12 }, yuan: 45, limit: 1 },
  { called: '旧友同游', tag: WEEKS, gives: { [JADE]: 680, [KEY]: 400, [SILK]: 8, [DYE]: 20 }, yuan: 68, limit: 1 },
];

const { superValue, limit: single, allLimitBuy } = DailySpecialType;
const specials: (Pack & { special: DailySpecialType })[] = [
  { special: superValue, called: '今日问候', gives: { [KEY]: 30, [JADE]: 20 }, limit: 1 },
  {
    special: superValue,
    called: '半价行囊',
    gives: { [KEY]: 60, [HASTE]: 5, [COIN]: 3000 },
    costs: { [JADE]: 100 },
    showMultiple: 300,
    limit: 1,
  },
  { special: single, called: '仙羽礼', gives: { [FEATHER_KING]: 6, [JADE]: 60 }, yuan: 6, showMultiple: 500, limit: 1 },
  { special: single, called: '云锦礼', gives: { [SILK]: 4, [JADE]: 120 }, yuan: 12, showMultiple: 480, limit: 1 },
  { special: single, called: '宝钥礼', gives: { [KEY]: 200, [JADE]: 180 }, yuan: 18, showMultiple: 520, limit: 1 },
  {
    special: allLimitBuy,
    called: '三礼同收',
    gives: { [FEATHER_KING]: 6, [SILK]: 4, [KEY]: 200, [JADE]: 360 },
    yuan: 30,
    showMultiple: 620,
    limit: 1,
  },
];

export const offers: Offer[] = [
  ...packs.map((pack, i) => sale(FIRST_PACK + i, pack)),
  ...specials.map(({ special: _special, ...pack }, i) => sale(FIRST_SPECIAL + i, pack)),
];

/** The rows of `ActivityShopConfig`. */
export const returnOffers = Object.fromEntries([
  ...packs.map(({ limit, tag }, i) => {
    const shopId = FIRST_PACK + i;
    return [shopId, { shopId, limit, limitType: tag === WEEKS ? LimitType.Weekly : LimitType.Event }];
  }),
  ...specials.map(({ special, limit }, i) => {
    const shopId = FIRST_SPECIAL + i;
    return [shopId, { shopId, limit, limitType: LimitType.Daily, special }];
  }),
]);
