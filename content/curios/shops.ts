/*
 * Describes the four curio shops and turns them into the rows that the game reads. The
 * hand-written records hold price, level, talk and cabinet rates; shopRows adds the goods by
 * joining the curios that belong to a shop with the other things of the same quality. The
 * qualities a shop stocks come from the keys of its rates, so rates and goods cannot drift apart.
 */
import type { CuriosShopRow, Goods } from '../../src/growth/curios/rules';
import { Item, words } from '../kit';
import { fromLevel } from '../systems';
import { generalOf, kinds, pieceOf, qualityOf } from './kinds';

/**
 * Also used by tables.ts, which gives these ids their names, icons and costs.
 */
export const RESOURCE = 128;
export const [BALM, DEW, MARROW] = [130_001, 130_002, 130_003];
/**
 * Shops start ten ids apart in texts.ts: the talk of shop 2 begins at 94_030_020.
 */
export const TALK = 94_030_000;

/**
 * In each shop, the rates of one cabinet add up to 10000 across the qualities. For the left
 * cabinet of shop 1 that is 4500 + 4200 + 1300. Keep this sum when changing a rate.
 */
export interface Shop {
  name: string;
  level: number;
  cost: { id: number; count: number };
  /** By quality: the probabilities in the left, middle and right cabinet. */
  rates: Record<number, number[]>;
  talk: string[];
}

/** The left cabinet gives reliable results, the right one more extreme ones. */
export const shops: Record<number, Shop> = {
  1: {
    name: '杂货摊',
    level: 21,
    cost: { id: RESOURCE, count: 20 },
    rates: { 3: [4500, 5200, 5900], 4: [4200, 3500, 2700], 5: [1300, 1300, 1400] },
    talk: ['走过路过，别错过！', '三只柜子，总有一只合你眼缘。', '昨天有位小哥开出了走马灯！', '买不买都来喝口茶嘛。'],
  },
  2: {
    name: '古玩斋',
    level: 24,
    cost: { id: RESOURCE, count: 30 },
    rates: { 4: [5500, 6200, 6900], 5: [3900, 3200, 2400], 6: [600, 600, 700] },
    talk: [
      '老物件都有脾气，轻些开。',
      '雨天的琴，比晴天的好听。',
      '慧眼识珠，说的就是客官您。',
      '这盏灯？不卖，它在等人。',
    ],
  },
  3: {
    name: '奇珍阁',
    level: 30,
    cost: { id: RESOURCE, count: 50 },
    rates: { 5: [6200, 6900, 7500], 6: [3500, 2800, 2100], 7: [300, 300, 400] },
    talk: ['能上到这里，便是有缘人。', '小心脚下，云有些滑。', '奇珍不问出处，只问归处。', '今日的风，吹来了新货。'],
  },
  4: {
    name: '天宝楼',
    level: 38,
    cost: { id: Item.CurioTicket, count: 1 },
    rates: { 5: [4000, 4700, 5400], 6: [4900, 4100, 3200], 7: [1100, 1200, 1400] },
    talk: ['天宝楼只认鉴宝令。', '楼中无凡品。', '昨夜有颗星星落在了三楼。', '贵客，请随意开。'],
  },
};

/** Other goods besides curios and their fragments. */
const things: Record<number, Goods[]> = {
  3: [
    { id: generalOf(3), count: 2, weight: 12 },
    { id: BALM, count: 6, weight: 30 },
    { id: Item.PetFruit, count: 30, weight: 15 },
  ],
  4: [
    { id: generalOf(4), count: 2, weight: 12 },
    { id: Item.PetDew, count: 2, weight: 18 },
  ],
  5: [
    { id: generalOf(5), count: 2, weight: 12 },
    { id: DEW, count: 4, weight: 30 },
  ],
  6: [
    { id: generalOf(6), count: 2, weight: 12 },
    { id: Item.RarePetEgg, count: 1, weight: 12 },
    { id: Item.CurioTicket, count: 1, weight: 12 },
  ],
  7: [
    { id: generalOf(7), count: 2, weight: 14 },
    { id: MARROW, count: 3, weight: 20 },
  ],
};

/** Mostly fragments, rarely a complete curio. */
const curiosIn = (shop: number, quality: number): Goods[] =>
  kinds
    .filter((kind) => kind.shop === shop && qualityOf(kind.id) === quality)
    .flatMap(({ id }) => [
      { id: pieceOf(id), count: 3, weight: 12 },
      { id, count: 1, weight: quality > 5 ? 1 : 2 },
    ]);

/**
 * A quality named in rates needs an entry in things as well, since spreading a missing one throws
 * while the module loads.
 */
export const shopRows: Record<number, CuriosShopRow> = Object.fromEntries(
  Object.entries(shops).map(([key, { level, cost, rates, talk }]) => {
    // Object.entries yields text keys, but curiosIn compares the shop with ===. Without the
    // conversion no curio would match.
    const shop = Number(key);
    const goods = Object.keys(rates).map(Number);
    return [
      shop,
      {
        conditions: fromLevel(level),
        cost,
        bgBanner: `curio_shop_${shop}_png`,
        talk: talk.map(words),
        rateShow: rates,
        goods: Object.fromEntries(goods.map((quality) => [quality, [...curiosIn(shop, quality), ...things[quality]]])),
      },
    ];
  }),
);
