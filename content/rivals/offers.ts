/*
 * Lists what the rival tabs of the shop sell: goods for MERIT in one, ORDER and the props for jade
 * in the other. The id of a prop's offer follows from its place in props, so shopIdOf and the last
 * block of offers depend on the same list in the same order.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';
import { MERIT, ORDER, props } from './things';

const { Daily, Weekly } = LimitType;
const FIRST_PROP = 22_000_002;

/**
 * The first entry of props gets 22000002, the third 22000004. The prop has to be in the list.
 */
export const shopIdOf = (prop: number): number => FIRST_PROP + props.findIndex(([id]) => id === prop);

export const offers: Offer[] = [
  ...soldFor(
    MERIT,
    21_100_001,
    [
      [Item.BoxKey, 20, 60, Daily, 5],
      [Item.Haste, 2, 80, Daily, 3],
      [Item.Gold, 8000, 80, Daily, 3],
      [Item.SkillPage, 5, 120, Daily, 2],
      [Item.BrightSoulCrystal, 2, 200, Weekly, 5],
      [Item.KingFeather, 1, 250, Weekly, 3],
      [Item.Dye, 5, 250, Weekly, 5],
      [Item.Silk, 2, 400, Weekly, 3],
      [Item.Jade, 100, 600, Weekly, 3],
    ],
    { tab: ShopTab.RivalRewards },
  ),
  ...soldFor(Item.Jade, 22_000_001, [[ORDER, 1, 20, Daily, 20]], { tab: ShopTab.RivalSupplies }),
  ...soldFor(
    Item.Jade,
    FIRST_PROP,
    props.map(([id]) => [id, 1, 10, Daily, 10]),
    { tab: ShopTab.RivalSupplies },
  ),
];
