/*
 * Puts twelve goods, paid for in crystals, on one page of the shop. The whole page shares the
 * condition of level 17, the same level from which tables.ts opens the dungeon. The four items in
 * its SOLD_THERE list must be among the rows here.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { soldFor } from '../shop/goods';
import { GOURDS } from '../soulHunt/things';
import { fromLevel } from '../systems';
import { CRYSTAL, DEW, ORDER, SEAL_KEY, STAR } from './tables';

const { Daily, Weekly } = LimitType;
/** The page of the shop underground. */
const PAGE = 15;

/** Goods for crystals. */
export const offers = soldFor(
  CRYSTAL,
  15_000_001,
  [
    [Item.BoxKey, 20, 40, Daily, 5],
    [Item.Haste, 2, 60, Daily, 3],
    [ORDER, 1, 20, Daily, 5],
    [DEW, 1, 50, Daily, 3],
    [SEAL_KEY, 1, 120, Daily, 2],
    [STAR, 1, 80, Weekly, 5],
    [Item.SkillPage, 5, 50, Daily, 2],
    [Item.KingFeather, 1, 150, Weekly, 3],
    [Item.Dye, 5, 180, Weekly, 5],
    [Item.Jade, 50, 200, Weekly, 5],
    [GOURDS[0], 3, 60, Daily, 5],
    [GOURDS[1], 1, 60, Daily, 5],
  ],
  { tab: PAGE, showConds: fromLevel(17) },
);
