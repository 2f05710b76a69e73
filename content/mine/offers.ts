/*
 * Lists what can be bought with ore from the mine, as one flat array of offers joined from three
 * groups. Each group starts at its own id, and its rows give the goods, the amount, the price, the
 * kind of limit and the limit itself. The first two groups fill the shop, and the last one is sold
 * outside its tabs. The pedlar's event in tables.ts names ids 1005711 to 1005714, one for each of
 * the last four rows, so a change in that group has to be made there too.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { CHARM, ESSENCE, IRON, SAND } from '../artifacts/things';
import { fromDay, type Offer, soldFor } from '../kit';
import { forJade } from '../shop/goods';
import { BOMB, ENERGY, KEY, ORE, ROCKET } from './things';

const { Daily, Weekly } = LimitType;
/**
 * Shared by the first and the last group, once as showConds and once as conditions. The system row
 * in tables.ts uses the same pair, 5 and 18, so change both together.
 */
const OPENS = fromDay(5, 18);

/** Goods in the mine's shop, paid with jade from the mine, and goods of the pedlar. */
export const offers: Offer[] = [
  ...soldFor(
    ORE,
    1_005_701,
    [
      [IRON, 50, 40, Daily, 10],
      [CHARM, 1, 50, Daily, 6],
      [SAND, 1, 160, Daily, 3],
      [ESSENCE, 1, 300, Weekly, 5],
      [KEY, 1, 60, Daily, 3],
      [BOMB, 1, 120, Daily, 3],
      [ROCKET, 1, 260, Weekly, 5],
    ],
    { tab: ShopTab.Mine, showConds: OPENS },
  ),
  ...forJade(1_005_708, 18, [[ENERGY, 20, 60, Daily, 5]]),
  ...soldFor(
    ORE,
    1_005_711,
    [
      [BOMB, 1, 80, Daily, 2],
      [KEY, 1, 40, Daily, 3],
      [CHARM, 2, 70, Daily, 3],
      [IRON, 100, 60, Daily, 3],
    ],
    { tab: ShopTab.Elsewhere, conditions: OPENS },
  ),
];
