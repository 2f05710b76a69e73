/*
 * Defines the packs of three activities: the paid stages of the gift path, packs with a free
 * choice, and the daily specials. The row helper supplies the usual terms, and later fields
 * replace them. The tables read all three lists by position, so moving a row changes its stage,
 * its choices or its type.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';

const { Daily, Event } = LimitType;
const row = (id: number, called: string, gives: Offer['gives'], more: Partial<Offer>): Offer => ({
  id,
  tab: ShopTab.Activities,
  called,
  gives,
  limit: 1,
  limitType: Event,
  ...more,
});

/** The stages of the gift path that cost money. */
export const stageOffers: Offer[] = [
  row(11_001_001, '沿路赠礼·三', { [Item.Jade]: 120, [Item.BoxKey]: 60 }, { yuan: 1 }),
  row(11_001_002, '沿路赠礼·六', { [Item.Jade]: 300, [Item.Haste]: 15 }, { yuan: 6 }),
  row(11_001_003, '沿路赠礼·九', { [Item.KingFeather]: 4, [Item.Dye]: 12 }, { yuan: 12 }),
];

/** The fixed contents. The rest is chosen by the player. */
export const pickOffers: Offer[] = [
  row(11_001_101, '每日一选', { [Item.BoxKey]: 10 }, { limitType: Daily }),
  row(11_001_102, '如意小匣', { [Item.Jade]: 60 }, { yuan: 6, limit: 2, ...RIBBON }),
  row(11_001_103, '如意宝匣', { [Item.Jade]: 300 }, { yuan: 30, limit: 2, ...RIBBON }),
];

/**
 * The first two rows and the last one get types of their own in the tables, so new picks belong
 * between them. The last pack holds the contents of the three picks for 6 yuan plus 10 Affinity,
 * at 12 instead of 18 yuan. It repeats their amounts by hand, so a change to a pick has to be made
 * there too.
 */
export const specialOffers: Offer[] = [
  row(11_001_201, '今日一见', { [Item.BoxKey]: 20, [Item.Gold]: 1000 }, { limitType: Daily }),
  row(11_001_202, '超值灵玉', { [Item.Jade]: 60 }, { yuan: 1, limitType: Daily, ...RIBBON }),
  row(11_001_203, '羽翼精选', { [Item.KingFeather]: 2, [Item.BoxKey]: 30 }, { yuan: 6, limitType: Daily, ...RIBBON }),
  row(11_001_204, '霓裳精选', { [Item.Dye]: 8, [Item.Silk]: 1 }, { yuan: 6, limitType: Daily, ...RIBBON }),
  row(11_001_205, '游历精选', { [Item.WingScroll]: 3, [Item.Haste]: 10 }, { yuan: 6, limitType: Daily, ...RIBBON }),
  row(
    11_001_206,
    '今日精选全套',
    {
      [Item.KingFeather]: 2,
      [Item.BoxKey]: 30,
      [Item.Dye]: 8,
      [Item.Silk]: 1,
      [Item.WingScroll]: 3,
      [Item.Haste]: 10,
      [Item.Affinity]: 10,
    },
    { yuan: 12, limitType: Daily, ...RIBBON },
  ),
];

export const offers: Offer[] = [...stageOffers, ...pickOffers, ...specialOffers];
