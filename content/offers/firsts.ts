/*
 * Builds the offers of the first recharge tab, which a player can buy once each. The rows hold
 * only what differs between offers, and the final map adds the tab, the type, the limit and a
 * priority taken from the position in the list. Moving a row therefore changes where it ranks,
 * from 0 for the first to 7 for the last. Each row is spread after the defaults, so a field that a
 * row sets itself wins, also in the three rows that come from other features.
 */
import { LimitType, ShopTab, ShopType } from '../../src/shop/shop/rows';
import { firstCurioOffer } from '../curios/offers';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';
import { firstSoulOffer } from '../soulHunt/offers';
import { fromLevel } from '../systems';
import { firstHeroOffer } from '../valhalla/invitation';

/**
 * This item and those below are given by bare id, since they are not members of Item.
 */
const GEM_POUCH = 5072;
/**
 * Names and ids are paired by position, so both lists must keep the same order.
 */
const [FAN, CLOUD_CAR, SWIFT_GOURD, SPIRIT_LOOK] = [301_007, 40501, 40502, 41702];

/** The main item comes first. It has the quality that the window shows (`offerLooks`). */
const offers: Omit<Offer, 'tab'>[] = [
  {
    id: 11000003,
    called: '极品装备礼',
    gives: [
      [FAN, 1],
      [Item.Jade, 60],
      [Item.BoxKey, 60],
    ],
    yuan: 6,
    ...RIBBON,
    conditions: fromLevel(9),
  },
  {
    id: 11000004,
    called: '逍遥坐骑礼',
    gives: [
      [SWIFT_GOURD, 1],
      [Item.Jade, 60],
      [Item.BoxKey, 100],
    ],
    yuan: 6,
    ...RIBBON,
    conditions: fromLevel(13),
  },
  {
    id: 11000010,
    called: '随行灵伴礼',
    gives: [
      [SPIRIT_LOOK, 1],
      [Item.SpiritDew, 60],
      [Item.BoxKey, 100],
    ],
    yuan: 18,
    ...RIBBON,
    conditions: fromLevel(11),
  },
  {
    id: 11000005,
    called: '高阶宝石礼',
    gives: [
      [GEM_POUCH, 8],
      [Item.StarSand, 200],
      [Item.Jade, 120],
    ],
    yuan: 12,
    ...RIBBON,
    conditions: fromLevel(28),
  },
  {
    id: 11000006,
    called: '坐骑进阶礼',
    gives: [
      [CLOUD_CAR, 1],
      [Item.Jade, 300],
      [Item.Haste, 20],
    ],
    yuan: 30,
    ...RIBBON,
    preId: 11000004,
    conditions: fromLevel(20),
  },
  firstCurioOffer,
  firstSoulOffer,
  firstHeroOffer,
];

/** Offers that each player can buy once. */
export const firstOffers: Offer[] = offers.map((row, i) => ({
  tab: ShopTab.FirstRecharge,
  type: ShopType.FirstRecharge,
  priority: i,
  limit: 1,
  limitType: LimitType.Once,
  ...row,
}));
