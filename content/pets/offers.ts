import { LimitType } from '../../src/shop/shop/rows';
import { forJade, JADE, type Offer, soldFor } from '../shop/goods';

const [EGG, RARE_EGG, FRUIT, DEW, FEATHER, SWAP_TOKEN] = [25, 26, 36, 37, 48, 162];
/** A purchase that a window offers by itself, and the market of the pets. */
const [ELSEWHERE, MARKET] = [-9, 7];
const { Daily, Weekly } = LimitType;
const PETS_COME = 7;

export const offers: Offer[] = [
  { id: EGG, tab: ELSEWHERE, gives: { [EGG]: 1 }, costs: { [JADE]: 30 }, limit: 20, limitType: Daily },
  // What feathers buy, which come from merging.
  ...soldFor(
    FEATHER,
    7_000_001,
    [
      [EGG, 1, 10, Daily, 5],
      [FRUIT, 100, 15, Daily, 5],
      [DEW, 5, 15, Daily, 5],
      [25_040, 1, 40, Daily, 2],
      [RARE_EGG, 1, 60, Daily, 2],
      [SWAP_TOKEN, 2, 80, Weekly, 10],
      [25_060, 1, 200, Weekly, 1],
    ],
    { tab: MARKET },
  ),
  ...forJade(1_000_181, PETS_COME, [
    [FRUIT, 100, 40, Daily, 5],
    [DEW, 5, 40, Daily, 5],
    [RARE_EGG, 1, 160, Weekly, 3],
  ]),
];
