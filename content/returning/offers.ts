/*
 * Defines what returning players can buy and how often. Two lists hold the goods: packs for missed
 * days or weeks, and daily specials. Each list is read twice, once for the shop's own offers and
 * once for the event's rows with the limits, and both readings derive the id from the position in
 * the list. That shared rule is what joins an offer to its limit.
 */
import { DailySpecialType } from '../../src/activity/returning/rows';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';

/** The two kinds of packs: for each missed day and for each missed week. */
const [DAYS, WEEKS] = [0, 1];
/**
 * The nine packs take 19000501 to 19000509 and the six specials start at 19000551. With more than
 * 50 packs the ids would run into the specials.
 */
const [FIRST_PACK, FIRST_SPECIAL] = [19_000_501, 19_000_551];

/**
 * The limit is required here although an offer does not carry it; it goes to the event's rows
 * instead. A pack with neither yuan nor costs names no price.
 */
type Pack = Pick<Offer, 'called' | 'gives' | 'yuan' | 'costs' | 'showMultiple'> & { limit: number; tag?: number };

// The limits depend on the missed days. The rows below contain the limit for one.
const sale = (id: number, { limit: _limit, ...pack }: Pack): Offer => ({ id, tab: ShopTab.Activities, ...pack });

/**
 * The position decides the id, so a pack that is inserted in the middle renumbers all packs after
 * it. The first weekly pack has index 5 and so the id 19000506.
 */
const packs: Pack[] = [
  { called: '檐下灯', tag: DAYS, gives: { [Item.BoxKey]: 10, [Item.Gold]: 500 }, limit: 1 },
  { called: '热茶一盏', tag: DAYS, gives: { [Item.Jade]: 60, [Item.BoxKey]: 40, [Item.Haste]: 3 }, yuan: 6, limit: 1 },
  { called: '新衣一身', tag: DAYS, gives: { [Item.Jade]: 120, [Item.Silk]: 2, [Item.Dye]: 8 }, yuan: 12, limit: 1 },
  {
    called: '羽扇一柄',
    tag: DAYS,
    gives: { [Item.Jade]: 180, [Item.KingFeather]: 8, [Item.Haste]: 6 },
    yuan: 18,
    limit: 1,
  },
  {
    called: '行囊一副',
    tag: DAYS,
    gives: { [Item.Jade]: 300, [Item.BoxKey]: 180, [Item.WingScroll]: 6, [Item.Gold]: 12_000 },
    yuan: 30,
    limit: 1,
  },
  { called: '故人来信', tag: WEEKS, gives: { [Item.BoxKey]: 60, [Item.WingScroll]: 3, [Item.Gold]: 8000 }, limit: 1 },
  {
    called: '接风宴',
    tag: WEEKS,
    gives: { [Item.Jade]: 300, [Item.BoxKey]: 200, [Item.KingFeather]: 8, [Item.Haste]: 10 },
    yuan: 30,
    limit: 2,
  },
  {
    called: '灯下长谈',
    tag: WEEKS,
    gives: { [Item.Jade]: 450, [Item.BoxKey]: 280, [Item.WingScroll]: 10, [Item.Dye]: 12 },
    yuan: 45,
    limit: 1,
  },
  {
    called: '旧友同游',
    tag: WEEKS,
    gives: { [Item.Jade]: 680, [Item.BoxKey]: 400, [Item.Silk]: 8, [Item.Dye]: 20 },
    yuan: 68,
    limit: 1,
  },
];

const { superValue, limit: single, allLimitBuy } = DailySpecialType;
/**
 * The last row is the sum of the three single ones: the same feathers, silk and keys, and 60 + 120
 * + 180 = 360 jade. It costs 30 instead of 6 + 12 + 18 = 36, so a change to a single gift or price
 * should be carried over to it.
 */
const specials: (Pack & { special: DailySpecialType })[] = [
  { special: superValue, called: '今日问候', gives: { [Item.BoxKey]: 30, [Item.Jade]: 20 }, limit: 1 },
  {
    special: superValue,
    called: '半价行囊',
    gives: { [Item.BoxKey]: 60, [Item.Haste]: 5, [Item.Gold]: 3000 },
    costs: { [Item.Jade]: 100 },
    ...RIBBON,
    limit: 1,
  },
  {
    special: single,
    called: '仙羽礼',
    gives: { [Item.KingFeather]: 6, [Item.Jade]: 60 },
    yuan: 6,
    ...RIBBON,
    limit: 1,
  },
  {
    special: single,
    called: '云锦礼',
    gives: { [Item.Silk]: 4, [Item.Jade]: 120 },
    yuan: 12,
    ...RIBBON,
    limit: 1,
  },
  {
    special: single,
    called: '宝钥礼',
    gives: { [Item.BoxKey]: 200, [Item.Jade]: 180 },
    yuan: 18,
    ...RIBBON,
    limit: 1,
  },
  {
    special: allLimitBuy,
    called: '三礼同收',
    gives: { [Item.KingFeather]: 6, [Item.Silk]: 4, [Item.BoxKey]: 200, [Item.Jade]: 360 },
    yuan: 30,
    ...RIBBON,
    limit: 1,
  },
];

/**
 * The limit is dropped by sale and the kind of special is taken out here, since both belong to the
 * rows below. The tag stays in the offer.
 */
export const offers: Offer[] = [
  ...packs.map((pack, i) => sale(FIRST_PACK + i, pack)),
  ...specials.map(({ special: _special, ...pack }, i) => sale(FIRST_SPECIAL + i, pack)),
];

/** The rows of `ActivityShopConfig`. */
export const returnOffers = Object.fromEntries([
  ...packs.map(({ limit, tag }, i) => {
    // Must be the same sum as in offers, or the limit would belong to another pack.
    const shopId = FIRST_PACK + i;
    // Only the weekly tag gives a weekly limit. A pack for days, or one without a tag, is limited
    // for the whole event.
    return [shopId, { shopId, limit, limitType: tag === WEEKS ? LimitType.Weekly : LimitType.Event }];
  }),
  ...specials.map(({ special, limit }, i) => {
    const shopId = FIRST_SPECIAL + i;
    // Specials carry their kind in the row, unlike packs, and count their limit by the day.
    return [shopId, { shopId, limit, limitType: LimitType.Daily, special }];
  }),
]);
