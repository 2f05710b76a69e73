/*
 * Turns a compact list of goods into shop rows priced in FLOWER, by way of soldFor. The options at
 * the end apply to the whole list: one shop tab, and the same fromDay(6, LEVEL) condition that
 * tables.ts sets on the temple system.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { soldFor } from '../shop/goods';
import { fromDay } from '../systems';
import { FLOWER, LEVEL, SHOP_PAGE } from './things';

const { Daily, Weekly } = LimitType;

/** Goods paid with lantern flowers. */
export const offers = soldFor(
  FLOWER,
  21_000_001,
  [
    [Item.BoxKey, 20, 20, Daily, 5],
    [Item.Haste, 2, 30, Daily, 3],
    [Item.SkillPage, 5, 25, Daily, 2],
    [Item.PetFruit, 10, 30, Daily, 2],
    [Item.Feather, 5, 30, Daily, 2],
    [Item.Gold, 5000, 20, Daily, 5],
    [Item.Dye, 5, 90, Weekly, 5],
    [Item.Jade, 50, 100, Weekly, 5],
    [Item.KingFeather, 1, 80, Weekly, 3],
    [Item.RarePetEgg, 1, 160, Weekly, 2],
    [Item.Silk, 1, 200, Weekly, 2],
    [Item.TeamFightTicket, 1, 60, Weekly, 3],
  ],
  { tab: SHOP_PAGE, showConds: fromDay(6, LEVEL) },
);
